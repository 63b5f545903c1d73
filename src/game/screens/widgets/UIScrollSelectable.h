#pragma once

#include "engine/interface/Selectable.h"
#include "game/interface/InputEvents.h"

namespace Scrumble {

/// An element that is changed by scrolling over it, step by step.
class UIScrollSelectable final : public engine::Selectable, public engine::IScroll {
public:
    bool useYAxis = true;
    bool listenForGlobalScroll = false;  ///< wherever the pointer is
    Vector2 clampToRange{-1, 1};         ///< the least and the most that one turn counts
    Event<float> onScroll;
    Event<int> onScrollInt;  ///< whole steps, away from zero

    void OnScroll(float scrollAmount);
    void OnScroll(engine::PointerEvent& event) override { OnScroll(useYAxis ? event.scroll.y : event.scroll.x); }

protected:
    void OnStart() override;

private:
    void OnGlobalScroll(InputEvents::OnGlobalScroll& event);
};

}  // namespace Scrumble
