/*
 * Averages the pointer's movement over the last sampleTime seconds, frame by frame, and keeps the
 * result for CurrentVelocity. Without input, settings or camera no sample is taken and the last
 * velocity stands.
 */
#include "game/yard/MouseVelocityTracker.h"

#include <algorithm>

#include "engine/base/Time.h"
#include "game/common/Settings.h"
#include "game/interface/InputManager.h"
#include "game/run/GameManager.h"

namespace Scrumble {

void MouseVelocityTracker::OnFrame(float)
{
    const InputManager* input = InputManager::Instance();
    const SettingsAsset* settings = Settings::Instance();
    if (!input || !settings || !GameManager::Camera())
        return;
    const double now = engine::Time::Now();
    samples_.push_back({input->WorldPosition(), now});
    // The newest sample has age 0, so with a sampleTime of 0 or more the deque is never emptied
    // here.
    while (now - samples_.front().time > sampleTime)
        samples_.pop_front();
    const double span = now - samples_.front().time;
    if (samples_.size() < 2 || span <= 0)
        return;
    // From (0, 0) to (2, -1) in half a second gives (4, -2), before the factor and the limit.
    Vector2 velocity = (samples_.back().position - samples_.front().position) / float(span);
    velocity.y = std::min(velocity.y * settings->MouseVelocityYFactor, 0.0f);
    if (const float fastest = settings->MouseVelocityMaxMagnitudeMobile; velocity.Length() > fastest)
        velocity = velocity.Normalized() * fastest;
    velocity_ = Vector3(velocity);
}

}  // namespace Scrumble
