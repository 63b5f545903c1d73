/*
 * Gives the engine's button looks of its own and lets it be locked to a state. Changes of state
 * arrive in DoStateTransition, which chooses a look by the lock if there is one and otherwise by
 * the state, and TransitionTo puts that look on the plate and the picture. The same lock keeps
 * clicks and submits from the base class while it is Disabled.
 */
#include "game/interface/UIButton.h"

#include "audio/AudioPlayHelper.h"
#include "audio/scene/AudioClickableCanvasElement.h"
#include "engine/interface/EventSystem.h"
#include "engine/objects/SceneObject.h"
#include "game/interface/InputManager.h"
#include "game/interface/UIPanel.h"

namespace Scrumble {

void UIButton::OnCreate()
{
    // A button that already carries a sound component keeps its own sounds.
    if (!Object().Get<Sonwick::AudioClickableCanvasElement>()) {
        auto& sounds = Object().Add<Sonwick::AudioClickableCanvasElement>();
        sounds.clickSFX = Sonwick::AudioPlayHelper::Find("ui_button_press_random");
        sounds.hoverSFX = Sonwick::AudioPlayHelper::Find("ui_button_hover_random");
    }
    tintsTarget = false;  // the looks do
    if (foregroundImage)
        target = foregroundImage;
    TransitionTo(normalState);
    Button::OnCreate();
}

// The target may be a graphic that is no image, or be missing. Then foregroundImage becomes the
// target for good, so later calls find it by the cast alone. Null if there is neither.
engine::Image* UIButton::Face()
{
    auto* face = dynamic_cast<engine::Image*>(target.Get());
    if (!face && foregroundImage) {
        target = foregroundImage;
        face = foregroundImage.Get();
    }
    return face;
}

void UIButton::TransitionTo(const UIButtonState& look)
{
    // Comes before the search for a face, so a button without one still changes its plate.
    if (backgroundImage && look.plate)
        backgroundImage->sprite = look.plate;
    engine::Image* face = Face();
    if (!face)
        return;
    face->CrossFade(look.color, 0);
    Tamsel::ModifyInSpace(face->Object(), look.positionSpace, look.position);
    face->Object().SetActive(look.foregroundActive);
}

void UIButton::DoStateTransition(State state, bool)
{
    if (!Object().IsActive())
        return;
    // The cast relies on both enumerations giving the same numbers to the same states.
    if (lockedState_ != ButtonState::Normal)
        state = State(lockedState_);
    else if (state == State::Disabled && IsInteractableItself())
        return;  // its whole panel is going or asleep: that says nothing about the button
    switch (state) {
        case State::Normal:
        case State::Selected:
            return TransitionTo(normalState);
        case State::Highlighted:
            return TransitionTo(highlightedState);
        case State::Pressed:
            return TransitionTo(pressedState);
        case State::Disabled:
            return TransitionTo(disabledState);
    }
}

void UIButton::LockToState(ButtonState state)
{
    // Unlocking shows the normal look at once, even with the finger still on the button; the next
    // change of state brings the fitting one.
    lockedState_ = state;
    switch (state) {
        case ButtonState::Normal:
            return TransitionTo(normalState);
        case ButtonState::Highlighted:
            return TransitionTo(highlightedState);
        case ButtonState::Pressed:
            return TransitionTo(pressedState);
        case ButtonState::Selected:
            return TransitionTo(selectedState);
        case ButtonState::Disabled:
            return TransitionTo(disabledState);
    }
}

void UIButton::ShowPanel(std::string panelID)
{
    UIPanel::ShowPanel<UIPanel>(std::move(panelID));
}

engine::RectTransform* UIButton::UITransform() const
{
    return Object().Rect();
}

Vector2 UIButton::InputTargetPosition() const
{
    return Object().Position().XY();
}

bool UIButton::SetAsInputTarget()
{
    if (InputManager* input = InputManager::Instance())
        input->MovePointerTo(&Object());
    return true;
}

void UIButton::OnPointerClick(engine::PointerEvent& event)
{
    // The lock leaves the engine's own interactable setting alone, so clicks still arrive and have
    // to be stopped here, as submits are in OnSubmit.
    if (lockedState_ != ButtonState::Disabled)
        Button::OnPointerClick(event);
}

void UIButton::OnSubmit()
{
    if (lockedState_ != ButtonState::Disabled)
        Button::OnSubmit();
}

void UIButton::OnPointerUp(engine::PointerEvent& event)
{
    Button::OnPointerUp(event);
    // A finger has no hovering to return to, so the button goes back to normal after the release.
    // This goes through DoStateTransition so that a lock still counts.
    DoStateTransition(State::Normal, false);
    engine::EventSystem* system = engine::EventSystem::Current();
    // Gives up the selection only if this button has it; one that has moved on to another object
    // stays there.
    if (event.button == engine::MouseButton::Left && system && system->Selected() == &Object())
        system->SetSelected(nullptr);
    ScrumbleHaptics::TriggerHaptic(hapticOnSelect);
}

}  // namespace Scrumble
