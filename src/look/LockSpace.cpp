/*
 * Sets an object's position by the chosen rule.
 */
#include "look/LockSpace.h"

#include "engine/objects/SceneObject.h"

namespace Tamsel {

void ModifyInSpace(engine::SceneObject& object, LockSpace space, engine::Vector3 offset)
{
    switch (space) {
        case LockSpace::Local:
            return object.SetLocalPosition(offset);
        case LockSpace::World:
            return object.SetPosition(offset);
        case LockSpace::OffsetFromParent:
            // Adds positions only: the parent's rotation and scale don't touch the offset, unlike
            // in `Local`. Without a parent the offset is a world position.
            return object.SetPosition(object.Parent() ? object.Parent()->Position() + offset : offset);
        case LockSpace::Fixed:
            return;
    }
}

}  // namespace Tamsel
