/*
 * Keeps sets of canvas sorting values for a draggable element and overrides its pointer and drag
 * handlers to switch between them.
 */
#pragma once

#include "game/interface/UIDraggable.h"

namespace engine {
class Canvas;
}

namespace Scrumble {

/// Comes to the front while it is hovered or dragged.
class UIDraggableCanvas : public UIDraggable {
public:
    struct SortingData {
        bool overrideSorting = false;
        int sortingLayer = 0;
        int sortingOrder = 0;
    };

    Ref<engine::Canvas> canvas;
    // When true, `OnCreate` overwrites `defaultSorting` with the values of the canvas, if there is
    // one; when false, what is set here stays.
    bool getDefaultSortingOnAwake = true;
    SortingData defaultSorting, onHoverSorting, onDragSorting;

    void UpdateSorting();

    void CompleteDrag() override;
    void OnPointerEnter(engine::PointerEvent& event) override;
    void OnPointerExit(engine::PointerEvent& event) override;
    void OnBeginDrag(engine::PointerEvent& event) override;
    void OnDrag(engine::PointerEvent& event) override;
    void OnEndDrag(engine::PointerEvent& event) override;

protected:
    void OnCreate() override;
};

}  // namespace Scrumble
