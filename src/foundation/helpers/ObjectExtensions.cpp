/*
 * Switches canvas groups on or off as a whole and holds back touches on one for a moment.
 */
#include "foundation/helpers/ObjectExtensions.h"

#include "engine/interface/Canvas.h"

namespace Tamsel {

void ObjectExtensions::EnableGroup(engine::CanvasGroup& group, std::optional<bool> active)
{
    // Without a choice, `interactable` decides which way to switch, not the alpha.
    const bool on = active.value_or(!group.interactable);
    group.alpha = on ? 1 : 0;
    group.blocksTouches = group.interactable = on;
}

engine::Task<void> ObjectExtensions::LetPlayerLook(engine::Ref<engine::CanvasGroup> group)
{
    constexpr float kReaction = 0.3f;
    group->blocksTouches = false;
    co_await engine::Seconds(kReaction);
    // The group may be gone after the wait, so the reference is tested again.
    if (group)
        group->blocksTouches = group->interactable;  // or else it is hidden by now
}

}  // namespace Tamsel
