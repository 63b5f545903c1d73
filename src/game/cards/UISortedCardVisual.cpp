/*
 * Switches one canvas or sprite between three sets of sorting values as the pointer and drag
 * events of a card come in. Hovering and dragging each apply their own set, and the end of either
 * goes back to the default one.
 */
#include "game/cards/UISortedCardVisual.h"

#include "engine/interface/Canvas.h"
#include "engine/objects/SceneObject.h"
#include "engine/view/SpriteRenderer.h"
#include "game/cards/Card.h"

namespace Scrumble {

namespace {

int LayerBelow(const engine::Canvas& canvas)
{
    // Begins at the parent, or the canvas would find itself. Canvases that neither override their
    // sorting nor are a root are passed over.
    for (const SceneObject* object = canvas.Object().Parent(); object; object = object->Parent())
        if (const auto* below = object->Get<engine::Canvas>(); below && (below->overrideSorting || below->IsRoot()))
            return below->sortingLayer;
    return 0;
}

}  // namespace

void UISortedCardVisual::SortingData::UpdateSorting(Component* component) const
{
    if (auto* canvas = dynamic_cast<engine::Canvas*>(component)) {
        canvas->overrideSorting = overrideSorting;
        // Looked up anew at each change, since the card may hang in another row by now.
        canvas->sortingLayer = sortingLayer == kLayerBelow ? LayerBelow(*canvas) : sortingLayer;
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
    // The pointer can leave the card in mid-drag; `EndDrag` then restores the default.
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
