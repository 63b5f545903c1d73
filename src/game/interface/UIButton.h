#pragma once

#include <string>

#include "engine/interface/Selectable.h"
#include "foundation/input/IInputTarget.h"
#include "game/effects/ScrumbleHaptics.h"
#include "game/interface/IRaycaster.h"
#include "game/interface/IUIElement.h"
#include "look/LockSpace.h"

namespace Scrumble {

/// The game's button, with five looks of its own. `onClick` is what it does.
class UIButton : public engine::Button, public IUIElement, public IRaycaster, public virtual Tamsel::IInputTarget {
public:
    struct UIButtonState {
        Color color = Color::White();
        Vector3 position;
        Tamsel::LockSpace positionSpace = Tamsel::LockSpace::Local;
        bool foregroundActive = true;
        bool backgroundActive = true;
        SpritePtr plate;  ///< for `backgroundImage` in this look; none keeps the one that is there
    };
    enum class ButtonState { Normal = 0, Highlighted = 1, Pressed = 2, Selected = 3, Disabled = 4 };

    Ref<engine::Image> foregroundImage;  ///< what the looks act on when the button has no picture itself
    Ref<engine::Image> backgroundImage;
    UIButtonState normalState, highlightedState, pressedState, disabledState, selectedState;
    ScrumbleHaptics::HapticType hapticOnSelect = ScrumbleHaptics::HapticType::Selection;  ///< when it is let go

    void TransitionTo(const UIButtonState& look);
    /// Keeps one look whatever happens; `Normal` lets it follow the finger again. Locked to `Disabled` it can't be
    /// clicked either.
    void LockToState(ButtonState state);
    ButtonState LockedState() const { return lockedState_; }
    /// For a click: opens the panel of that name.
    void ShowPanel(std::string panelID);

    std::string RaycasterID() const override { return "ui"; }
    engine::RectTransform* UITransform() const override;
    Vector2 InputTargetPosition() const override;
    bool SetAsInputTarget() override;

    void OnPointerClick(engine::PointerEvent& event) override;
    void OnPointerUp(engine::PointerEvent& event) override;
    void OnSubmit() override;
    void DoStateTransition(State state, bool instant) override;

protected:
    void OnCreate() override;

private:
    engine::Image* Face();

    ButtonState lockedState_ = ButtonState::Normal;
};

}  // namespace Scrumble
