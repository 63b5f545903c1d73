#pragma once

#include <array>

#include "engine/base/Math.h"
#include "engine/objects/Component.h"
#include "look/LockSpace.h"

namespace Tamsel {

/// Holds some axes of its object's place and turn as they were when it was created, while the others move freely.
class TransformLock final : public engine::Component {
public:
    struct LockPositionState {
        LockSpace lockInSpace = LockSpace::Local;
        bool lockX = false, lockY = false, lockZ = false;
        engine::Vector3 lockData;

        void StoreLockState(const engine::SceneObject& object);
        void Update(engine::SceneObject& object) const;
    };
    /// Parts of the quaternion are locked, not angles: to hold a turn, lock all four.
    struct LockRotationState {
        LockSpace lockInSpace = LockSpace::Local;
        bool lockX = false, lockY = false, lockZ = false, lockW = false;
        engine::Vector3 fixedRotationValue;  ///< in degrees, for `Fixed`
        engine::Quaternion lockData;

        void StoreLockState(const engine::SceneObject& object);
        void Update(engine::SceneObject& object) const;
    };

    LockPositionState lockPosition;
    LockRotationState lockRotation;

    /// Takes the lock anew, as things are now.
    void SetLock();

private:
    void OnCreate() override { SetLock(); }
    void OnFrame(float seconds) override;
};

}  // namespace Tamsel
