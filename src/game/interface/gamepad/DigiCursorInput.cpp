/*
 * Turns stick pushes and a confirm button into a single touch that behaves like a mouse pointer.
 * Update is meant for once a frame: it sets a goal from the push, glides towards it, then moves
 * the touch's phase on. GlideTo also sets that goal from outside, and JumpTo drops it.
 */
#include "game/interface/gamepad/DigiCursorInput.h"

#include <algorithm>
#include <stdexcept>
#include <string>

#include "engine/base/Time.h"
#include "engine/view/Screen.h"

namespace Scrumble {

namespace {

Vector2 ClampToScreen(Vector2 position)
{
    const Vector2 size = engine::Screen::Size();
    return {std::clamp(position.x, 0.0f, size.x), std::clamp(position.y, 0.0f, size.y)};
}

/// Places are pixels, speeds are the same on every screen.
float PixelsPerUnit()
{
    return engine::Screen::Size().y / 1080;
}

}  // namespace

Vector2 DigiCursorInput::Leash::Hold(Vector2 position) const
{
    // A place of (0, 0), a length of 100 and a position of (300, 400) give a way of 500, so the
    // result is (60, 80).
    const Vector2 way = position - place;
    return way.Length() > length ? place + way * (length / way.Length()) : position;
}

DigiCursorInput::DigiCursorInput(const engine::Devices& devices, engine::InputActions& actions)
    : PointerSource(devices), actions_(actions)
{
    touch_.id = engine::Devices::kMouseFinger;
    touch_.phase = engine::TouchPhase::Hovering;
    touch_.position = engine::Screen::Size() / 2;
}

engine::InputAction& DigiCursorInput::Action(std::string_view name) const
{
    engine::InputAction* action = actions_.Find("gameplay/" + std::string(name));
    if (!action)
        throw std::logic_error("There is no action " + std::string(name));
    return *action;
}

void DigiCursorInput::JumpTo(Vector2 position)
{
    // Without this the next Update would glide on to the old goal.
    intended_.reset();
    touch_.position = ClampToScreen(position);
}

void DigiCursorInput::GlideTo(Vector2 position)
{
    intended_ = ClampToScreen(position);
}

void DigiCursorInput::Update(Vector2 move, bool presses)
{
    const float seconds = engine::Time::UnscaledDelta();
    if (move != Vector2{}) {
        // Starts from where the cursor is, so a push replaces an unfinished glide. With the
        // defaults, a full push for 0.01 seconds on a screen 1080 high asks for 10 pixels, and the
        // glide allows 40.
        const Vector2 target = touch_.position + move * (moveSpeed * PixelsPerUnit() * seconds * sensitivity);
        GlideTo(leash ? leash->Hold(target) : target);
    }
    const Vector2 before = touch_.position;
    if (intended_) {
        const Vector2 way = *intended_ - before;
        const float step = kGlide * moveSpeed * PixelsPerUnit() * seconds, length = way.Length();
        if (length <= step) {
            touch_.position = *intended_;
            intended_.reset();
        } else {
            touch_.position = before + way * (step / length);
        }
    }
    touch_.delta = touch_.position - before;

    using engine::TouchPhase;
    const engine::InputAction& confirm = Action("button_confirm");
    // Ended counts as up, so Began and Ended last one update each. `presses` matters only at the
    // start: a touch that has begun goes on until the button is let go.
    const bool isDown = touch_.phase != TouchPhase::Hovering && touch_.phase != TouchPhase::Ended;
    if (isDown)
        touch_.phase = !confirm.Held() ? TouchPhase::Ended : TouchPhase::Moved;
    else
        touch_.phase = presses && confirm.Pressed() ? TouchPhase::Began : TouchPhase::Hovering;
}

Vector2 DigiCursorInput::Wheel() const
{
    constexpr float kNotches = 20;  // in a second
    const engine::InputAction& right = Action("stick_scroll");
    const engine::InputAction& left = Action("stick_move");
    const Vector2 pushed = right.Held() ? right.Value() : scrollsWithLeftStick ? left.Value() : Vector2{};
    return {0, pushed.y * kNotches * engine::Time::UnscaledDelta()};
}

}  // namespace Scrumble
