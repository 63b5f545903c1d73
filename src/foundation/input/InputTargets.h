#pragma once

#include <string_view>

#include "engine/base/Math.h"

namespace engine {
class Camera;
class Selectable;
struct PointerEvent;
}  // namespace engine

namespace Tamsel {

/// One way of driving the pointer: touch, mouse and keyboard, or gamepad.
class IInputScheme {
public:
    virtual ~IInputScheme() = default;
    virtual engine::Camera* Camera() const = 0;
    virtual void DisableScheme() = 0;
    virtual void EnableScheme() = 0;
    virtual void Process() = 0;  ///< once a frame
    virtual engine::PointerEvent* PointerData() = 0;
    virtual bool AnyButtonDown() const = 0;
    virtual bool ClickIsDown() const = 0;
    virtual bool AnyButtonPressed() const = 0;
    virtual void SetWorldPosition(engine::Vector2 position, bool immediate) = 0;
    virtual void SetScreenPosition(engine::Vector2 position) = 0;
    virtual void ClearInput() = 0;
    virtual bool GetButtonDown(std::string_view buttonName) const { return false; }
};

/// The one for gamepads.
class IInputControllerScheme : public IInputScheme {};

/// Something that the pointer can go to and highlight.
class IInputTarget {
public:
    virtual ~IInputTarget() = default;
    /// In the world; a component's own place unless it says otherwise.
    virtual engine::Vector2 InputTargetPosition() const;
    virtual bool SetAsInputTarget() = 0;
    virtual bool EnableInputFocus() const { return true; }
    virtual engine::Vector2 InputTargetHighlightPosition() const { return InputTargetPosition(); }
};

/// Has a say in whether the pointer may leave it.
class IInputTargetVerification : public IInputTarget {
public:
    virtual bool VerifyMove() = 0;
    virtual bool LockCursor() const { return false; }
};

class InputExtensions {
public:
    /// Where a gamepad goes from a point of the screen in a direction: to the nearest element, rather straight ahead
    /// than aside. Null when there is none. The distance is compared squared.
    static engine::Selectable* FindClosestSelectable(engine::Vector2 originScreen, engine::Vector2 directionScreen,
                                                     const engine::Camera& camera, float maxAngleDegrees,
                                                     float maxSquaredDistance, bool ignoreNonNavigated = true,
                                                     const engine::Selectable* current = nullptr);
};

}  // namespace Tamsel
