/*
 * Enlarges, twists and lifts the object under the pointer and takes it back afterwards. Both ways
 * aim at values worked out from the scale and position stored in OnStart, so repeated hovers do
 * not add up.
 */
#include "game/screens/widgets/UIPunchOnHover.h"

#include "engine/objects/SceneObject.h"
#include "engine/tweens/Tween.h"

namespace Scrumble {

using engine::Tween;

// All of it on the player's clock: the game may be paused behind a panel.

void UIPunchOnHover::OnStart()
{
    ownScale_ = Object().LocalScale();
    ownPosition_ = Object().LocalPosition();
}

void UIPunchOnHover::OnPointerEnter(engine::PointerEvent&)
{
    SceneObject& object = Object();
    Tween::StopAll(object, true);
    Tween::Scale(object, ownScale_ * sizeIncrease, seconds).SetUnscaled();
    Tween::PunchRotation(object, {0, 0, 4}, seconds, 10, 5).SetUnscaled();
    Tween::LocalMoveY(object, ownPosition_.y + liftHeight, seconds).SetUnscaled();
    // With a liftHeight of 5 the shadow goes to a local y of -10. Leaving brings it to 0, so that
    // must be its resting place.
    if (shadow)
        Tween::LocalMoveY(shadow->Object(), -2 * liftHeight, seconds).SetUnscaled();
}

void UIPunchOnHover::OnPointerExit(engine::PointerEvent&)
{
    SceneObject& object = Object();
    Tween::StopAll(object, true);
    Tween::Scale(object, ownScale_, seconds).SetUnscaled();
    Tween::Rotate(object, 0, seconds).SetUnscaled();
    Tween::LocalMoveY(object, ownPosition_.y, seconds).SetUnscaled();
    if (shadow)
        Tween::LocalMoveY(shadow->Object(), 0, seconds).SetUnscaled();
}

}  // namespace Scrumble
