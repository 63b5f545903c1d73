#pragma once

#include "engine/interface/PointerEvent.h"
#include "engine/interface/ScrollView.h"
#include "engine/objects/Component.h"

namespace Scrumble {

/// Lets a scroll view be dragged by what lies on it, although that can be dragged itself: a card in a long list.
class PassDragOn final : public engine::Component,
                         public engine::IPrepareDrag,
                         public engine::IBeginDrag,
                         public engine::IDrag,
                         public engine::IEndDrag {
public:
    void OnPrepareDrag(engine::PointerEvent& event) override { Pass(&engine::ScrollView::OnPrepareDrag, event); }
    void OnBeginDrag(engine::PointerEvent& event) override { Pass(&engine::ScrollView::OnBeginDrag, event); }
    void OnDrag(engine::PointerEvent& event) override { Pass(&engine::ScrollView::OnDrag, event); }
    void OnEndDrag(engine::PointerEvent& event) override { Pass(&engine::ScrollView::OnEndDrag, event); }

private:
    void Pass(void (engine::ScrollView::*handler)(engine::PointerEvent&), engine::PointerEvent& event)
    {
        if (auto* view = Object().GetInParents<engine::ScrollView>(true))
            (view->*handler)(event);
    }
};

}  // namespace Scrumble
