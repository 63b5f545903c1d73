#pragma once

#include <deque>
#include <string>

#include "engine/events/Event.h"
#include "engine/interface/Graphic.h"
#include "engine/interface/Selectable.h"
#include "foundation/input/IInputScheme.h"
#include "game/Engine.h"
#include "game/interface/IUIPanelElement.h"

namespace engine {
class InputAction;
}

namespace Scrumble {

/// One button of a gamepad and what it does. The number is how far it is pressed.
struct ControllerListenerEvent {
    std::string action;  ///< "button_select"
    Event<float> onActionStarted, onActionPerformed, onActionReleased;
    Event<float> onActionHeld;  ///< after the release, if it was held for `holdTimer`

    Ref<engine::Image> glyph;      ///< shows the picture of the button
    Ref<engine::Image> fillImage;  ///< grows while the button is held; without it nothing counts as held
    float holdTimer = 0;           ///< seconds
    bool isPressed = false;
    float pressTime = 0;  ///< seconds that are still missing

    bool disableOnObjectSelect = false;   ///< no picture while something is dragged
    bool requireTransformTarget = false;  ///< no picture without a target
    Ref<SceneObject> transformTarget;     ///< the picture stands there
};

/// Gives buttons of the gamepad to an object: `listener.Bind("button_select").onActionStarted`. They rest while the
/// object or its panel does, during transitions, and while the flea explains something.
class ControllerListener final : public Component, public IUIPanelElement {
public:
    std::deque<ControllerListenerEvent> events;  ///< stay where they are
    bool disableNavigationOnController = false;  ///< the sticks pass the object by

    ControllerListenerEvent& Bind(std::string action);
    void ShowAtTransform(SceneObject* target);
    void OnPanelStateChange(bool active) override;

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame(float seconds) override;

private:
    void OnInputSchemeChanged(Tamsel::IInputScheme* scheme);
    void OnStarted(const engine::InputAction& action);
    void OnPerformed(const engine::InputAction& action);
    void OnReleased(const engine::InputAction& action);
    bool Reacts() const;
    void LoadGlyphs();

    bool awake_ = true;
    engine::Selectable::Navigation initialNavigation_ = engine::Selectable::Navigation::Automatic;
    bool navigationIsOff_ = false;
};

}  // namespace Scrumble
