/*
 * Each frame, destroys its object once x or y lies beyond the bounds; exactly 30 is still inside.
 */
#include "game/yard/overflow/EntityThresholdTracker.h"

#include "engine/objects/SceneObject.h"

namespace Scrumble {

void EntityThresholdTracker::OnFrame(float)
{
    const Vector3 place = Object().Position();
    if (place.x > Max.x || place.x < Min.x || place.y > Max.y || place.y < Min.y)
        Object().Destroy();
}

}  // namespace Scrumble
