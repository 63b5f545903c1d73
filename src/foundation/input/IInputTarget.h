#pragma once

#include "engine/base/Math.h"

namespace Tamsel {

/// Something that the pointer can be put on.
class IInputTarget {
public:
    virtual ~IInputTarget() = default;

    /// In the world; by default the place of its object.
    virtual engine::Vector2 InputTargetPosition() const;
    /// Takes the focus.
    virtual bool SetAsInputTarget() = 0;
    virtual bool EnableInputFocus() const { return true; }
    virtual engine::Vector2 InputTargetHighlightPosition() const { return InputTargetPosition(); }
};

/// May refuse the pointer, or hold on to it.
class IInputTargetVerification : public virtual IInputTarget {
public:
    virtual bool VerifyMove() = 0;
    virtual bool LockCursor() const { return false; }
};

}  // namespace Tamsel
