#include "game/cards/UISortedCardVisual.h"

#include "engine/interface/Canvas.h"
#include "engine/view/SpriteRenderer.h"
#include "game/cards/Card.h"

namespace Scrumble {

void UISortedCardVisual::SortingData::UpdateSorting(Component* component) const
{
    if (auto* canvas = dynamic_cast<engine::Canvas*>(component)) {
        canvas->overrideSorting = overrideSorting;
        canvas->sortingLayer = sortingLayer;
        canvas->sortingOrder = sortingOrder;
    } else if (auto* sprite = dynamic_cast<engine::SpriteRenderer*>(component)) {
        sprite->sortingLayer = sortingLayer;
        sprite->sortingOrder = sortingOrder;
    }
}

void UISortedCardVisual::PointerEnter(Card&)
{
    onHoverSorting.UpdateSorting(sortedComponent.Get());
}

void UISortedCardVisual::PointerExit(Card& card)
{
    if (!card.IsDragging())
        defaultSorting.UpdateSorting(sortedComponent.Get());
}

void UISortedCardVisual::BeginDrag(Card&)
{
    onDragSorting.UpdateSorting(sortedComponent.Get());
}

void UISortedCardVisual::EndDrag(Card&)
{
    defaultSorting.UpdateSorting(sortedComponent.Get());
}

}  // namespace Scrumble
