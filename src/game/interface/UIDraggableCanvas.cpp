/*
 * Keeps the sorting of a canvas in step with the element's state. Each handler first lets
 * `UIDraggable` change `state` and then calls `UpdateSorting`, which would otherwise apply the
 * values of the state before. Without a canvas on the object nothing is sorted.
 */
#include "game/interface/UIDraggableCanvas.h"

#include "engine/interface/Canvas.h"
#include "engine/objects/SceneObject.h"

namespace Scrumble {

void UIDraggableCanvas::OnCreate()
{
    canvas = Object().Get<engine::Canvas>();
    // Read before a hover or drag writes to the canvas, or the raised values would become the
    // default.
    if (canvas && getDefaultSortingOnAwake)
        defaultSorting = {canvas->overrideSorting, canvas->sortingLayer, canvas->sortingOrder};
}

void UIDraggableCanvas::UpdateSorting()
{
    if (!canvas)
        return;
    // A press counts as held, so it takes the drag sorting and not the hover sorting.
    const bool isHeld = state == UIElementState::Press || state == UIElementState::Drag;
    const SortingData& sorting = isHeld                           ? onDragSorting
                                 : state == UIElementState::Hover ? onHoverSorting
                                                                  : defaultSorting;
    canvas->overrideSorting = sorting.overrideSorting;
    canvas->sortingLayer = sorting.sortingLayer;
    canvas->sortingOrder = sorting.sortingOrder;
}

void UIDraggableCanvas::CompleteDrag()
{
    UIDraggable::CompleteDrag();
    UpdateSorting();
}

void UIDraggableCanvas::OnPointerEnter(engine::PointerEvent& event)
{
    UIDraggable::OnPointerEnter(event);
    UpdateSorting();
}

void UIDraggableCanvas::OnPointerExit(engine::PointerEvent& event)
{
    UIDraggable::OnPointerExit(event);
    UpdateSorting();
}

void UIDraggableCanvas::OnBeginDrag(engine::PointerEvent& event)
{
    UIDraggable::OnBeginDrag(event);
    UpdateSorting();
}

void UIDraggableCanvas::OnDrag(engine::PointerEvent& event)
{
    UIDraggable::OnDrag(event);
    UpdateSorting();
}

void UIDraggableCanvas::OnEndDrag(engine::PointerEvent& event)
{
    UIDraggable::OnEndDrag(event);
    CompleteDrag();
}

}  // namespace Scrumble
