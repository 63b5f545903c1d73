#include "audio/scene/PolyLine.h"

#include <algorithm>
#include <limits>

#include "audio/AudioManager.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/objects/SceneObject.h"

namespace Sonwick {

using engine::Vector3;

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
    t = length > std::numeric_limits<float>::min() ? engine::Clamp01(Dot(place - from, way) / length) : 0;
    return from + way * t;
}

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
    segments_.assign(followers.size(), -1);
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
    if (followers.size() + 1 > polyline->Points.size())
        engine::Log::Error("[PolyLineFollower] _followers.Length is larger than _polyline.Points - 1", Id());
    else
        MoveFollowers(place);
}

void PolyLineFollower::Assign(const std::vector<PolyLine::ClosestPoint>& closest)
{
    segments_.resize(followers.size(), -1);
    const auto wanted = std::min(followers.size(), closest.size());
    const auto isWanted = [&](int segment) {
        return std::any_of(closest.begin(), closest.begin() + std::ptrdiff_t(wanted),
                           [&](const auto& one) { return one.Segment == segment; });
    };
    const bool anew = !fewestJumps && std::ranges::find(segments_, -1) == segments_.end();
    for (int& segment : segments_)
        if (anew || !isWanted(segment))
            segment = -1;
    for (std::size_t i = 0; i < wanted; ++i) {
        if (std::ranges::find(segments_, closest[i].Segment) != segments_.end())
            continue;
        // The nearest one of those without a place.
        std::size_t best = followers.size();
        float least = std::numeric_limits<float>::max();
        for (std::size_t k = 0; k < followers.size(); ++k) {
            if (segments_[k] >= 0 || !followers[k])
                continue;
            const float far = anew ? (followers[k]->Position() - closest[i].Point).LengthSquared() : float(k);
            if (far < least) {
                least = far;
                best = k;
            }
        }
        if (best < followers.size())
            segments_[best] = closest[i].Segment;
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
        const Vector3 from = followers[i]->Position() - place, to = target->Point - place;
        Vector3 now = Lerp(from, to, share);
        if (slerp && lerpSpeed > 0)  // as far away as the two ends, not closer in between
            now = now.Normalized() * engine::Lerp(from.Length(), to.Length(), share);
        followers[i]->SetPosition(place + now);
    }
}

}  // namespace Sonwick
