/*
 * Hands out the rectangle of the object it sits on.
 */
#include "game/cards/LostDogTooltip.h"

#include "engine/objects/SceneObject.h"

namespace Scrumble {

engine::RectTransform* LostDogTooltip::UITransform() const
{
    return Object().Rect();
}

}  // namespace Scrumble
