#pragma once

#include <deque>

#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

/// How fast the pointer moves through the world.
class MouseVelocityTracker final : public Component {
public:
    float sampleTime = 1;

    /// Never upwards, and no faster than the settings allow.
    Vector3 CurrentVelocity() const { return velocity_; }

protected:
    void OnFrame(float seconds) override;

private:
    struct Sample {
        Vector2 position;
        double time;
    };
    std::deque<Sample> samples_;  // oldest first
    Vector3 velocity_;
};

}  // namespace Scrumble
