/*
 * Finds the nearest point on each segment of a line and moves a set of objects towards the best of
 * them. PolyLine keeps its points in local space and hands out the sorted list; PolyLineFollower
 * first settles in Assign which follower holds which segment, then MoveFollowers takes each one
 * part of the way to its segment's nearest point. Followers remember segment numbers, not places,
 * so their targets slide along the line as the listener moves.
 */
#include "audio/scene/PolyLine.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numeric>
#include <utility>

#include "audio/AudioManager.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/objects/SceneObject.h"

namespace Sonwick {

using engine::Vector3;

namespace {

constexpr int kNone = -1;

/// Along an arc around the origin.
Vector3 Turn(Vector3 from, Vector3 to, float share)
{
    // The direction turns by the angle while the length is blended on its own: from (2, 0, 0) to
    // (0, 4, 0) a share of 0.5 gives 45 degrees at length 3. Parallel and opposite directions have
    // no usable axis, so they go straight.
    const Vector3 way = from.Normalized(), wanted = to.Normalized(), axis = Cross(way, wanted);
    if (axis.Length() < 1e-5f)
        return Lerp(from, to, share);
    const float angle = std::atan2(axis.Length(), Dot(way, wanted)) * engine::kDegrees;
    return engine::Quaternion::AngleAxis(angle * share, axis) * way * engine::Lerp(from.Length(), to.Length(), share);
}

}  // namespace

void PolyLine::OnFrame(float)
{
    if (Transforms.size() != Points.size())
        return;
    for (std::size_t i = 0; i < Points.size(); ++i)
        if (Transforms[i])
            Points[i] = Object().ToLocal(Transforms[i]->Position());
}

Vector3 PolyLine::ClosestPointOnLine(Vector3 place, Vector3 from, Vector3 to, float& t)
{
    const Vector3 way = to - from;
    const float length = way.LengthSquared();
    // Projected onto the segment and held to its ends: for (4, 3, 0) between (0, 0, 0) and (10, 0,
    // 0), t is 40 / 100 = 0.4. A segment without length would divide by zero, so it yields its
    // start.
    t = length > std::numeric_limits<float>::min() ? engine::Clamp01(Dot(place - from, way) / length) : 0;
    return from + way * t;
}

// The result is a buffer that the next call overwrites.
const std::vector<PolyLine::ClosestPoint>& PolyLine::GetClosestPoints(Vector3 place)
{
    closest_.clear();
    const Vector3 local = Object().ToLocal(place);
    for (std::size_t i = 0; i + 1 < Points.size(); ++i) {
        float t = 0;
        const Vector3 point = Object().ToWorld(ClosestPointOnLine(local, Points[i], Points[i + 1], t));
        closest_.push_back({int(i), point, (point - place).LengthSquared()});
    }
    if (Points.size() < 2)
        closest_.push_back({0, Object().Position(), 0});
    std::ranges::sort(closest_, [](const ClosestPoint& a, const ClosestPoint& b) {
        return a.DistanceSquared != b.DistanceSquared ? a.DistanceSquared < b.DistanceSquared : a.Segment < b.Segment;
    });
    return closest_;
}

void PolyLineFollower::OnStart()
{
    for (const auto& follower : followers)
        if (polyline && follower)
            follower->SetPosition(polyline->Object().Position());
}

void PolyLineFollower::OnFrame(float)
{
    const AudioManager* manager = AudioManager::Instance();
    if (!polyline || followers.empty() || !manager)
        return;
    const bool followsPlayer = testPosition == TestPositionType::Player && manager->PlayerTransform;
    const Vector3 place = followsPlayer ? manager->PlayerTransform->Position() : AudioManager::ListenerPosition();
    const float distance = Distance(place, polyline->Object().Position());
    if (distance > maxDistance || distance < minDistance)
        return;
    // Each follower needs a segment of its own, and 4 points make 3 segments, so 3 followers are
    // the most there.
    if (followers.size() + 1 > polyline->Points.size())
        engine::Log::Error("[PolyLineFollower] _followers.Length is larger than _polyline.Points - 1", Id());
    else
        MoveFollowers(place);
}

void PolyLineFollower::Assign(const std::vector<PolyLine::ClosestPoint>& closest)
{
    if (segments_.size() != followers.size()) {
        segments_.assign(followers.size(), kNone);
        waiting_.resize(followers.size());
        std::iota(waiting_.begin(), waiting_.end(), 0);
    }
    if (!fewestJumps && waiting_.empty()) {
        MoveUp(closest);
        return;
    }
    const std::size_t wanted = std::min(followers.size(), closest.size());
    // Followers whose segment fell out of the nearest go back into the queue. With two followers
    // on 3 and 4 and the order 4, 5, 3, the first gives up 3 and takes 5, while the second stays.
    for (std::size_t i = wanted; fewestJumps && i < closest.size(); ++i)
        if (const auto holder = std::ranges::find(segments_, closest[i].Segment); holder != segments_.end()) {
            waiting_.push_back(std::size_t(holder - segments_.begin()));
            *holder = kNone;
        }
    for (std::size_t i = 0; i < wanted && !waiting_.empty(); ++i)
        if (std::ranges::find(segments_, closest[i].Segment) == segments_.end()) {
            segments_[waiting_.front()] = closest[i].Segment;
            waiting_.pop_front();
        }
}

/// To each free place among the nearest comes whoever is nearest to it, which may free another one.
void PolyLineFollower::MoveUp(const std::vector<PolyLine::ClosestPoint>& closest)
{
    // Holds who has not moved in this call, so each moves at most once and the loop ends. With A
    // on 0, B on 1 and 2, 1 as the nearest, B takes 2 if it is closer, and A then takes the 1 it
    // left.
    std::vector<std::size_t> others(followers.size());
    std::iota(others.begin(), others.end(), 0);
    for (bool again = true; std::exchange(again, false);)
        for (std::size_t i = 0; i < std::min(followers.size(), closest.size()); ++i) {
            if (others.empty() || std::ranges::find(segments_, closest[i].Segment) != segments_.end())
                continue;
            const auto nearest = std::ranges::min_element(others, {}, [&](std::size_t one) {
                return followers[one] ? Distance(followers[one]->Position(), closest[i].Point) : 0;
            });
            segments_[*nearest] = closest[i].Segment;
            others.erase(nearest);
            again = true;
        }
}

void PolyLineFollower::MoveFollowers(Vector3 place)
{
    const std::vector<PolyLine::ClosestPoint>& closest = polyline->GetClosestPoints(place);
    Assign(closest);
    const float share = lerpSpeed > 0 ? engine::Clamp01(engine::Time::UnscaledDelta() * lerpSpeed) : 1;
    for (std::size_t i = 0; i < followers.size(); ++i) {
        const auto target = std::ranges::find_if(closest, [&](const auto& one) { return one.Segment == segments_[i]; });
        if (!followers[i] || target == closest.end())
            continue;
        // Both are taken relative to `place`, since Turn goes around the origin.
        const Vector3 from = followers[i]->Position() - place, to = target->Point - place;
        followers[i]->SetPosition(place + (slerp ? Turn(from, to, share) : Lerp(from, to, share)));
    }
}

}  // namespace Sonwick
