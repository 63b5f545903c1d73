/*
 * Base for interface objects that know whether the pointer is over them and trigger a haptic when
 * it comes or goes.
 */
#pragma once

#include "engine/interface/PointerEvent.h"
#include "game/effects/ScrumbleHaptics.h"
#include "game/interface/UIObject.h"

namespace Scrumble {

enum class UIElementState { None = 0, Hover = 1, Press = 2, Drag = 3 };

class UISelectable : public UIObject, public engine::IPointerEnter, public engine::IPointerExit {
public:
    UIElementState state = UIElementState::None;
    // Value-initialised, like the one below, so neither is indeterminate before it is set.
    ScrumbleHaptics::HapticType hapticOnEnter{};
    ScrumbleHaptics::HapticType hapticOnExit{};

    void OnPointerEnter(engine::PointerEvent& event) override;
    void OnPointerExit(engine::PointerEvent& event) override;
};

}  // namespace Scrumble
