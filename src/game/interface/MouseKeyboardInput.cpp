/*
 * Drives the interface with the mouse by presenting it as a single touch that also exists while no
 * button is down. Activate creates this touch source and hands it to the devices; Process then
 * advances it once per call, lets the touch code work on it and passes position, wheel and Escape
 * to the input manager. Activate must come before Process, which uses the cursor unchecked.
 */
#include "game/interface/MouseKeyboardInput.h"

#include "engine/app/Runtime.h"
#include "game/common/Locator.h"
#include "game/interface/InputManager.h"
#include "game/interface/TransitionManager.h"

namespace Scrumble {

using engine::Devices;
using engine::MouseButton;
using engine::TouchPhase;

namespace {
Devices& TheDevices()
{
    return engine::Runtime::Current().devices;
}
}  // namespace

/// The mouse as a finger that is always there.
class MouseKeyboardInput::Cursor final : public engine::PointerSource {
public:
    explicit Cursor(const Devices& devices) : PointerSource(devices)
    {
        touch_.id = Devices::kMouseFinger;
        touch_.phase = TouchPhase::Hovering;
        touch_.position = MousePosition();
    }

    void Update()
    {
        // Taken before the position is overwritten, or it would come out as zero.
        touch_.delta = MousePosition() - touch_.position;
        touch_.position = MousePosition();
        // A click held for three updates runs Began, Moved, Moved, Ended, then Hovering. Ended
        // counts as up, so a press right after it starts with Began again.
        const bool wasDown = touch_.phase != TouchPhase::Hovering && touch_.phase != TouchPhase::Ended;
        if (wasDown)
            touch_.phase = Held(MouseButton::Left) ? TouchPhase::Moved : TouchPhase::Ended;
        else
            touch_.phase = Pressed(MouseButton::Left) ? TouchPhase::Began : TouchPhase::Hovering;
    }
    std::span<const engine::Touch> Touches() const override { return {&touch_, 1}; }

private:
    engine::Touch touch_;
};

MouseKeyboardInput::MouseKeyboardInput()
{
    finger_ = Devices::kMouseFinger;
}

bool MouseKeyboardInput::AnyButtonDown() const
{
    return TheDevices().AnyKeyHeld() || TheDevices().Held(MouseButton::Left) || TheDevices().Held(MouseButton::Right) ||
           TheDevices().Held(MouseButton::Middle);
}

bool MouseKeyboardInput::ClickIsDown() const
{
    return TheDevices().Held(MouseButton::Left);
}

bool MouseKeyboardInput::AnyButtonPressed() const
{
    return TheDevices().Pressed(MouseButton::Left);
}

void MouseKeyboardInput::Activate()
{
    TouchInputModule::Activate();
    cursor_ = std::make_shared<Cursor>(TheDevices());
    TheDevices().SetPointer(cursor_);
    if (InputManager* input = InputManager::Instance())
        input->SetCursor(true);
}

void MouseKeyboardInput::Deactivate()
{
    TouchInputModule::Deactivate();
    // Only the devices let go of the cursor here; the next Activate replaces it.
    TheDevices().SetPointer({});
}

void MouseKeyboardInput::Process()
{
    InputManager* input = InputManager::Instance();
    if (input && AnyButtonPressed())
        input->ProcessConfirm();
    cursor_->Update();
    ProcessTouches();
    ProcessWheel();
    if (!input)
        return;
    input->UpdateScreenPosition();
    input->UpdateRaycast(false);
    TheDevices().SetCursorVisible(false);
    // The squared length is compared, so turns shorter than 0.00001 are dropped.
    if (const Vector2 turned = cursor_->Wheel(); turned.LengthSquared() >= 1e-10f)
        input->ProcessScroll(turned);
    const bool isPlaying = Instance().IsActive() && !Instance().GameOver();
    // During a transition Escape is ignored and the cursor's picture stays as it was.
    if (isPlaying && TransitionManager::TransitionActive())
        return;
    if (isPlaying && TheDevices().Pressed(engine::Key::Escape))
        input->ProcessBack(true);
    // In a running game the picture is hidden while something is dragged; otherwise it is shown.
    input->SetCursor(!isPlaying || !PointerData()->dragging);
}

}  // namespace Scrumble
