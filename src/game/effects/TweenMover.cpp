/*
 * Moves the object to a local position with z at 0, and raises an event at either end of the way.
 */
#include "game/effects/TweenMover.h"

#include "engine/objects/SceneObject.h"
#include "engine/tweens/Tween.h"

namespace Scrumble {

void TweenMover::Play()
{
    engine::Tween::LocalMove(Object(), {xEndPos, yEndPos, 0}, moveTime)
        .OnStart([this] { OnStartMove.Raise(); })
        .OnEnd([this] { OnComplete.Raise(); });
}

}  // namespace Scrumble
