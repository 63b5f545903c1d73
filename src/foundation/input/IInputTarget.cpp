/*
 * Finds the default place of a target by a cast sideways to Component; other targets get a zero
 * vector.
 */
#include "foundation/input/IInputTarget.h"

#include "engine/objects/SceneObject.h"

namespace Tamsel {

engine::Vector2 IInputTarget::InputTargetPosition() const
{
    const auto* component = dynamic_cast<const engine::Component*>(this);
    return component ? component->Object().Position().XY() : engine::Vector2();
}

}  // namespace Tamsel
