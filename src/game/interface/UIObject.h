#pragma once

#include "engine/objects/Component.h"
#include "foundation/input/IInputTarget.h"
#include "game/interface/IUIElement.h"

namespace Scrumble {

/// A piece of interface that can be shown, hidden and pointed at.
class UIObject : public Component, public IUIElement, public virtual Tamsel::IInputTarget {
public:
    engine::RectTransform* UITransform() const override;
    virtual void Hide();
    virtual void Show();
    bool SetAsInputTarget() override;
};

}  // namespace Scrumble
