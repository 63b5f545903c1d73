/*
 * Keeps the hover state in step with the pointer and triggers a haptic on either event.
 */
#include "game/interface/UISelectable.h"

namespace Scrumble {

void UISelectable::OnPointerEnter(engine::PointerEvent&)
{
    state = UIElementState::Hover;
    ScrumbleHaptics::TriggerHaptic(hapticOnEnter);
}

void UISelectable::OnPointerExit(engine::PointerEvent&)
{
    // Press and Drag outlast the exit.
    if (state == UIElementState::Hover)
        state = UIElementState::None;
    ScrumbleHaptics::TriggerHaptic(hapticOnExit);
}

}  // namespace Scrumble
