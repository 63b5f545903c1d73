#pragma once

#include <deque>
#include <vector>

#include "engine/base/Math.h"
#include "engine/objects/Component.h"

namespace Sonwick {

/// A river or a road as the ear knows it: which places on it are the nearest.
class PolyLine final : public engine::Component {
public:
    struct ClosestPoint {
        int Segment = 0;
        engine::Vector3 Point;  ///< in the world
        float DistanceSquared = 0;
    };

    std::vector<engine::Vector3> Points;                       ///< relative to this object
    std::vector<engine::Ref<engine::SceneObject>> Transforms;  ///< one for each point moves it along

    /// One for each segment, the nearest first.
    const std::vector<ClosestPoint>& GetClosestPoints(engine::Vector3 place);
    static engine::Vector3 ClosestPointOnLine(engine::Vector3 place, engine::Vector3 from, engine::Vector3 to,
                                              float& t);

private:
    void OnFrame(float seconds) override;

    std::vector<ClosestPoint> closest_;
};

/// Keeps a few objects on the nearest stretches of a line, so that what sounds there is heard.
class PolyLineFollower final : public engine::Component {
public:
    enum class TestPositionType { Listener, Player };

    engine::Ref<PolyLine> polyline;
    std::vector<engine::Ref<engine::SceneObject>> followers;
    float minDistance = 0, maxDistance = 0;  ///< from the line's origin, within which they move
    float lerpSpeed = 3;                     ///< share of the way in a second; 0: at once
    bool fewestJumps = true;                 ///< each stays on its segment for as long as that is near
    bool slerp = false;                      ///< along an arc around the listener
    TestPositionType testPosition = TestPositionType::Listener;

    void MoveFollowers(engine::Vector3 place);

private:
    void OnStart() override;
    void OnFrame(float seconds) override;
    void Assign(const std::vector<PolyLine::ClosestPoint>& closest);
    void MoveUp(const std::vector<PolyLine::ClosestPoint>& closest);

    std::vector<int> segments_;        ///< of each follower; -1: none
    std::deque<std::size_t> waiting_;  ///< followers without one, the next to be placed first
};

/// There are no curved lines to follow yet.
class SplineFollower final : public engine::Component {};

}  // namespace Sonwick
