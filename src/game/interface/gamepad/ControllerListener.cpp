/*
 * Passes a gamepad's presses on to the events of one object and keeps its button pictures up to
 * date. Bind subscribes to an input action and appends an entry; the three handlers then look for
 * entries with that action's name. A change of scheme, of the panel's state or of enabling ends in
 * LoadGlyphs, while OnFrame decides what is visible. A hold is shared between them: OnStarted sets
 * pressTime, OnFrame lowers it and OnReleased reads it.
 */
#include "game/interface/gamepad/ControllerListener.h"

#include <algorithm>

#include "engine/app/Runtime.h"
#include "engine/base/Time.h"
#include "engine/objects/SceneObject.h"
#include "game/common/Locator.h"
#include "game/common/ScrumblePlatform.h"
#include "game/interface/IRaycaster.h"
#include "game/interface/InputManager.h"
#include "game/interface/TransitionManager.h"

namespace Scrumble {

namespace {

bool UsesController()
{
    const InputManager* input = InputManager::Instance();
    return input && input->IsControllerScheme();
}

engine::InputAction* Find(const std::string& action)
{
    return engine::Runtime::Current().actions.Find("gameplay/" + action);
}

}  // namespace

ControllerListenerEvent& ControllerListener::Bind(std::string action)
{
    // One subscription for each action is enough, since the handlers walk through all entries; a
    // second would raise every event of that action twice. Where no action is found the entry is
    // still added, but no press reaches it.
    const bool heard = std::any_of(events.begin(), events.end(), [&](const auto& one) { return one.action == action; });
    if (engine::InputAction* source = heard ? nullptr : Find(action)) {
        Listen(source->onStarted, &ControllerListener::OnStarted);
        Listen(source->onPerformed, &ControllerListener::OnPerformed);
        Listen(source->onCancelled, &ControllerListener::OnReleased);
    }
    events.emplace_back().action = std::move(action);
    return events.back();
}

void ControllerListener::OnCreate()
{
    Listen(InputManager::onInputSchemeChanged, &ControllerListener::OnInputSchemeChanged);
}

void ControllerListener::OnEnable()
{
    awake_ = true;  // a panel that wakes may only show its object again
    const InputManager* input = InputManager::Instance();
    OnInputSchemeChanged(input ? input->CurrentScheme() : nullptr);
}

void ControllerListener::OnDisable()
{
    // No scheme counts as no gamepad, so an object whose navigation was switched off gets it back.
    OnInputSchemeChanged(nullptr);
}

void ControllerListener::OnInputSchemeChanged(Tamsel::IInputScheme* scheme)
{
    const bool off = disableNavigationOnController && dynamic_cast<Tamsel::IInputControllerScheme*>(scheme);
    // Acts only when the state flips. A second call with a gamepad scheme would otherwise save
    // None as the initial navigation, and the real one would be lost.
    if (auto* selectable = Object().Get<engine::Selectable>(); selectable && off != navigationIsOff_) {
        if (off)
            initialNavigation_ = selectable->navigation;
        selectable->navigation = off ? engine::Selectable::Navigation::None : initialNavigation_;
        navigationIsOff_ = off;
    }
    LoadGlyphs();
}

void ControllerListener::OnPanelStateChange(bool active)
{
    awake_ = active;
    LoadGlyphs();
}

void ControllerListener::ShowAtTransform(SceneObject* target)
{
    for (ControllerListenerEvent& event : events)
        event.transformTarget = target;
}

// --- Presses

bool ControllerListener::Reacts() const
{
    return awake_ && IsActiveAndEnabled() && !TransitionManager::TransitionActive() && !IRaycaster::LockActive("ui");
}

void ControllerListener::OnStarted(const engine::InputAction& action)
{
    for (ControllerListenerEvent& event : events)
        if (event.action == action.Name() && Reacts()) {
            event.isPressed = true;
            event.pressTime = event.holdTimer;
            event.onActionStarted.Raise(action.Value().x);
        }
}

void ControllerListener::OnPerformed(const engine::InputAction& action)
{
    for (ControllerListenerEvent& event : events)
        if (event.action == action.Name() && Reacts())
            event.onActionPerformed.Raise(action.Value().x);
}

void ControllerListener::OnReleased(const engine::InputAction& action)
{
    for (ControllerListenerEvent& event : events) {
        if (event.action != action.Name())
            continue;
        // Must be read before isPressed is cleared. With a holdTimer of 0.5, a release after 0.3
        // seconds leaves a pressTime of 0.2 and isn't a hold.
        const bool wasHeld = event.isPressed && event.holdTimer > 0 && event.pressTime <= 0;
        // Cleared even when the listener doesn't react, or a press that ends during a transition
        // would go on filling.
        event.isPressed = false;
        if (!Reacts())
            continue;
        event.onActionReleased.Raise(action.Value().x);
        if (wasHeld)
            event.onActionHeld.Raise(action.Value().x);
    }
}

// --- Pictures

void ControllerListener::LoadGlyphs()
{
    const IScrumblePlatform* platform = Instance().Platform();
    if (!awake_ || !platform || !UsesController())
        return;
    for (ControllerListenerEvent& event : events)
        for (const Ref<engine::Image>& image : {event.glyph, event.fillImage})
            if (image)
                image->sprite = platform->GetGlyph(event.action);
}

void ControllerListener::OnFrame(float)
{
    for (ControllerListenerEvent& event : events) {
        if (event.glyph) {
            const InputManager* input = InputManager::Instance();
            // UsesController comes before the dragging test because it also proves that input
            // isn't null.
            event.glyph->SetEnabled(event.glyph->sprite && awake_ && UsesController() &&
                                    !(event.disableOnObjectSelect && input->DraggedObject()) &&
                                    (event.transformTarget || !event.requireTransformTarget));
            if (event.transformTarget)
                event.glyph->Object().SetPosition(event.transformTarget->Position());
        }
        if (!event.fillImage || !awake_)
            continue;
        const bool holds = event.isPressed && event.holdTimer > 0;
        if (holds)
            event.pressTime -= engine::Time::UnscaledDelta();
        // With a holdTimer of 2 and 0.5 seconds missing, the fill is 1 - 0.25 = 0.75. Later
        // pressTime turns negative and the clamp keeps the image full. `holds` also rules out a
        // division by zero.
        event.fillImage->fill.amount = holds ? 1 - std::clamp(event.pressTime / event.holdTimer, 0.0f, 1.0f) : 0;
    }
}

}  // namespace Scrumble
