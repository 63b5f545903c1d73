#pragma once

#include "engine/objects/Component.h"
#include "game/Engine.h"
#include "game/cards/ICardVisual.h"

namespace Scrumble {

/// Brings the picture of a card to the front while it is pointed at or dragged.
class UISortedCardVisual final : public engine::Component,
                                 public ICardVisualPointer,
                                 public ICardVisualDrag,
                                 public ICardVisualSelect {
public:
    static constexpr int kLayerBelow = -1;

    struct SortingData {
        bool overrideSorting = false;
        int sortingLayer = 0;  ///< `kLayerBelow`: the one that the row lies in
        int sortingOrder = 0;

        /// For a canvas or a sprite; anything else stays as it is.
        void UpdateSorting(Component* component) const;
    };

    Ref<Component> sortedComponent;
    SortingData defaultSorting, onHoverSorting, onDragSorting;

    void PointerEnter(Card& card) override;
    void PointerExit(Card& card) override;
    void BeginDrag(Card& card) override;
    void EndDrag(Card& card) override;
    void PointerUp(Card&, bool) override {}
    void PointerDown(Card&) override {}
};

}  // namespace Scrumble
