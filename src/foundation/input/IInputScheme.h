#pragma once

#include <string_view>

#include "engine/base/Math.h"

namespace engine {
class Camera;
struct PointerEvent;
}  // namespace engine

namespace Tamsel {

/// One way of driving the pointer: with a finger, or with a gamepad.
class IInputScheme {
public:
    virtual ~IInputScheme() = default;

    virtual engine::Camera* Camera() const = 0;  ///< turns its positions into places of the world
    virtual void DisableScheme() = 0;
    virtual void EnableScheme() = 0;
    virtual void Process() = 0;  ///< one frame
    virtual engine::PointerEvent* PointerData() = 0;
    virtual bool AnyButtonDown() const = 0;     ///< held
    virtual bool ClickIsDown() const = 0;       ///< the main one is held
    virtual bool AnyButtonPressed() const = 0;  ///< went down in this frame
    virtual void SetWorldPosition(engine::Vector2 position, bool immediate) = 0;
    virtual void SetScreenPosition(engine::Vector2 position) = 0;
    virtual void ClearInput() = 0;
    virtual bool GetButtonDown(std::string_view buttonName) const { return false; }
};

/// Marks the scheme of gamepads.
class IInputControllerScheme : public virtual IInputScheme {};

}  // namespace Tamsel
