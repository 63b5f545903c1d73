#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Math.h"
#include "engine/devices/InputEvent.h"
#include "engine/objects/SceneObject.h"

namespace engine {

/// Something of the interface that lies under a point.
struct InterfaceHit {
    Ref<SceneObject> object;
    Vector3 world;
    int layer = 0, order = 0;
    float z = 0;
    int place = 0;  ///< in the order of drawing
};

/// All that is known of one finger or cursor. The game may write it: a gamepad picks up cards that way.
struct PointerEvent {
    std::int64_t id = 0;
    MouseButton button = MouseButton::Left;
    Vector2 position;  ///< screen pixels from the lower left corner
    Vector2 delta;
    Vector2 pressPosition;
    Vector2 scroll;
    double clickTime = 0;
    bool clickPossible = false;  ///< until it drags something else than it pressed, or a finger is lifted
    bool dragging = false;       ///< a drag has really begun; in `OnEndDrag`: it was let go of, not cut off
    bool useDragThreshold = true;

    Ref<SceneObject> entered;     ///< the foremost object below it
    Ref<SceneObject> pressed;     ///< what got `OnPointerDown`, or would get the click
    Ref<SceneObject> rawPressed;  ///< what lay below when it was pressed, whether or not that handles presses
    Ref<SceneObject> clicked;
    Ref<SceneObject> dragged;
    std::vector<Ref<SceneObject>> hovered;  ///< all that were entered: `entered` and its parents
    InterfaceHit hit;
    InterfaceHit pressHit;
};

enum class MoveDirection { Left, Up, Right, Down };

// What components may react to. An event goes to the nearest object, from the one below the pointer up through its
// parents, that handles it.

struct IPointerEnter {
    virtual ~IPointerEnter() = default;
    virtual void OnPointerEnter(PointerEvent& event) = 0;
};
struct IPointerExit {
    virtual ~IPointerExit() = default;
    virtual void OnPointerExit(PointerEvent& event) = 0;
};
struct IPointerDown {
    virtual ~IPointerDown() = default;
    virtual void OnPointerDown(PointerEvent& event) = 0;
};
struct IPointerUp {
    virtual ~IPointerUp() = default;
    virtual void OnPointerUp(PointerEvent& event) = 0;
};
struct IPointerClick {
    virtual ~IPointerClick() = default;
    virtual void OnPointerClick(PointerEvent& event) = 0;
};
/// Called on the press, before it is known whether a drag will follow.
struct IPrepareDrag {
    virtual ~IPrepareDrag() = default;
    virtual void OnPrepareDrag(PointerEvent& event) = 0;
};
struct IBeginDrag {
    virtual ~IBeginDrag() = default;
    virtual void OnBeginDrag(PointerEvent& event) = 0;
};
struct IDrag {
    virtual ~IDrag() = default;
    virtual void OnDrag(PointerEvent& event) = 0;
};
struct IEndDrag {
    virtual ~IEndDrag() = default;
    virtual void OnEndDrag(PointerEvent& event) = 0;
};
struct IDrop {
    virtual ~IDrop() = default;
    virtual void OnDrop(PointerEvent& event) = 0;
};
struct IScroll {
    virtual ~IScroll() = default;
    virtual void OnScroll(PointerEvent& event) = 0;
};
/// Became the selected object; `event` is null when no pointer did it.
struct ISelect {
    virtual ~ISelect() = default;
    virtual void OnSelect(PointerEvent* event) = 0;
};
struct IDeselect {
    virtual ~IDeselect() = default;
    virtual void OnDeselect(PointerEvent* event) = 0;
};
struct ISubmit {
    virtual ~ISubmit() = default;
    virtual void OnSubmit() = 0;
};
/// Beside a `Selectable`: has a will of its own about steps of the focus.
struct IMove {
    virtual ~IMove() = default;
    /// Where the step leads. Its own object: the step did something else. Null: to what lies next.
    virtual SceneObject* OnMove(MoveDirection direction) = 0;
};

}  // namespace engine
