/*
 * Tracks a drag in `state`, which events of the left button set to `Drag` and put back to `None`;
 * other buttons change nothing here.
 */
#include "game/interface/UIDraggable.h"

namespace Scrumble {

void UIDraggable::CompleteDrag()
{
    if (state == UIElementState::Drag)
        state = UIElementState::None;
}

void UIDraggable::OnBeginDrag(engine::PointerEvent& event)
{
    if (event.button == engine::MouseButton::Left)
        state = UIElementState::Drag;
}

void UIDraggable::OnDrag(engine::PointerEvent& event)
{
    if (event.button == engine::MouseButton::Left)
        state = UIElementState::Drag;
}

void UIDraggable::OnEndDrag(engine::PointerEvent& event)
{
    if (event.button == engine::MouseButton::Left && state == UIElementState::Drag)
        state = UIElementState::None;
}

void UIDraggable::OnFocus(bool focused)
{
    // Ends a drag that was still open when the focus comes back.
    if (focused)
        CompleteDrag();
}

}  // namespace Scrumble
