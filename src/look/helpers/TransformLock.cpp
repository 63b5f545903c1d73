/*
 * Stores an object's place and turn, then writes the locked parts back each frame. Free axes take
 * the current value, so whatever else moved them since the last frame is kept. Storing has to come
 * before the first update, and both must read in the same space, or the stored numbers would mean
 * something else.
 */
#include "look/helpers/TransformLock.h"

#include <stdexcept>

#include "engine/objects/SceneObject.h"

namespace Tamsel {

using engine::Quaternion;
using engine::SceneObject;
using engine::Vector3;

namespace {

Vector3 PlaceIn(const SceneObject& object, LockSpace space)
{
    switch (space) {
        case LockSpace::Local:
            return object.LocalPosition();
        case LockSpace::World:
            return object.Position();
        case LockSpace::OffsetFromParent:
            // A parent at (5, 0) and an object at (7, 1) give (2, 1), in world axes. Without a
            // parent this is the world place.
            return object.Position() - (object.Parent() ? object.Parent()->Position() : Vector3());
        case LockSpace::Fixed:
            break;
    }
    throw std::out_of_range("TransformLock: a place can't be locked in this space");
}

}  // namespace

void TransformLock::LockPositionState::StoreLockState(const SceneObject& object)
{
    lockData = PlaceIn(object, lockInSpace);
}

void TransformLock::LockPositionState::Update(SceneObject& object) const
{
    const Vector3 now = PlaceIn(object, lockInSpace);
    ModifyInSpace(object, lockInSpace,
                  {lockX ? lockData.x : now.x, lockY ? lockData.y : now.y, lockZ ? lockData.z : now.z});
}

void TransformLock::LockRotationState::StoreLockState(const SceneObject& object)
{
    // Only `Fixed` ignores the object's present turn. A later change of the angles has no effect
    // until the lock is stored again.
    lockData = lockInSpace == LockSpace::Fixed   ? Quaternion::Euler(fixedRotationValue)
               : lockInSpace == LockSpace::Local ? object.LocalRotation()
                                                 : object.Rotation();
}

void TransformLock::LockRotationState::Update(SceneObject& object) const
{
    // Every space but `Local` reads and writes the world turn, `OffsetFromParent` too.
    const bool isLocal = lockInSpace == LockSpace::Local;
    Quaternion turn = isLocal ? object.LocalRotation() : object.Rotation();
    turn = {lockX ? lockData.x : turn.x, lockY ? lockData.y : turn.y, lockZ ? lockData.z : turn.z,
            lockW ? lockData.w : turn.w};
    if (isLocal)
        object.SetLocalRotation(turn);
    else
        object.SetRotation(turn);
}

void TransformLock::SetLock()
{
    lockPosition.StoreLockState(Object());
    lockRotation.StoreLockState(Object());
}

void TransformLock::OnFrame(float)
{
    lockRotation.Update(Object());
    lockPosition.Update(Object());
}

}  // namespace Tamsel
