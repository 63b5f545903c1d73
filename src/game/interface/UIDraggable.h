/*
 * Adds dragging to a selectable element; `CompleteDrag` is virtual, so that a drag ended by
 * regained focus also reaches the subclasses that override it.
 */
#pragma once

#include "game/interface/UISelectable.h"

namespace Scrumble {

class UIDraggable : public UISelectable, public engine::IBeginDrag, public engine::IDrag, public engine::IEndDrag {
public:
    virtual void CompleteDrag();
    void OnBeginDrag(engine::PointerEvent& event) override;
    void OnDrag(engine::PointerEvent& event) override;
    void OnEndDrag(engine::PointerEvent& event) override;

protected:
    void OnFocus(bool focused) override;
};

}  // namespace Scrumble
