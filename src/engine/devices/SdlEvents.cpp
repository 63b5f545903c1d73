/*
 * Translates SDL events one by one into the engine's own and keeps no state itself. Translate
 * chooses by event type, turns positions into pixels from the lower left corner and codes into the
 * engine's enumerations, and returns nothing for events that are of no use. It also opens and
 * closes game controllers as they come and go, so those events must pass through it even if nobody
 * wants the result. The instance id of a controller serves as the pad number in events, and
 * IsDualShock takes the same number.
 */
#include "engine/devices/SdlEvents.h"

#include <SDL.h>

#include <algorithm>

namespace engine {
namespace {

// Works by the place of a key. Codes not listed give Key::None, which Translate still passes on as
// a key event.
Key KeyOf(SDL_Scancode code)
{
    const auto from = [code](SDL_Scancode first, Key key) {
        // Keeps the distance from the start of a run: SDL_SCANCODE_3 is two after SDL_SCANCODE_1,
        // so it becomes Digit3. This needs both enumerations to count through the run without
        // gaps.
        return static_cast<Key>(static_cast<int>(key) + code - first);
    };
    // Zero is left to the switch, because SDL places it after 9 while Key has Digit0 before
    // Digit1.
    if (code >= SDL_SCANCODE_1 && code <= SDL_SCANCODE_9)
        return from(SDL_SCANCODE_1, Key::Digit1);
    if (code >= SDL_SCANCODE_F1 && code <= SDL_SCANCODE_F12)
        return from(SDL_SCANCODE_F1, Key::F1);
    // The keypad shares its keys with the digit row, so later code cannot tell the two apart.
    if (code >= SDL_SCANCODE_KP_1 && code <= SDL_SCANCODE_KP_9)
        return from(SDL_SCANCODE_KP_1, Key::Digit1);
    switch (code) {
        case SDL_SCANCODE_0:
        case SDL_SCANCODE_KP_0:
            return Key::Digit0;
        case SDL_SCANCODE_ESCAPE:
        case SDL_SCANCODE_AC_BACK:  // the back button of a phone
            return Key::Escape;
        case SDL_SCANCODE_RETURN:
        case SDL_SCANCODE_KP_ENTER:
            return Key::Enter;
        case SDL_SCANCODE_TAB:
            return Key::Tab;
        case SDL_SCANCODE_SPACE:
            return Key::Space;
        case SDL_SCANCODE_BACKSPACE:
            return Key::Backspace;
        case SDL_SCANCODE_DELETE:
            return Key::Delete;
        case SDL_SCANCODE_INSERT:
            return Key::Insert;
        case SDL_SCANCODE_HOME:
            return Key::Home;
        case SDL_SCANCODE_END:
            return Key::End;
        case SDL_SCANCODE_PAGEUP:
            return Key::PageUp;
        case SDL_SCANCODE_PAGEDOWN:
            return Key::PageDown;
        case SDL_SCANCODE_LEFT:
            return Key::Left;
        case SDL_SCANCODE_RIGHT:
            return Key::Right;
        case SDL_SCANCODE_UP:
            return Key::Up;
        case SDL_SCANCODE_DOWN:
            return Key::Down;
        case SDL_SCANCODE_LSHIFT:
        case SDL_SCANCODE_RSHIFT:
            return Key::Shift;
        case SDL_SCANCODE_LCTRL:
        case SDL_SCANCODE_RCTRL:
            return Key::Control;
        case SDL_SCANCODE_LALT:
        case SDL_SCANCODE_RALT:
            return Key::Alt;
        case SDL_SCANCODE_LGUI:
        case SDL_SCANCODE_RGUI:
            return Key::Meta;
        case SDL_SCANCODE_MINUS:
            return Key::Minus;
        case SDL_SCANCODE_EQUALS:
            return Key::Equals;
        case SDL_SCANCODE_COMMA:
            return Key::Comma;
        case SDL_SCANCODE_PERIOD:
            return Key::Period;
        case SDL_SCANCODE_SLASH:
            return Key::Slash;
        case SDL_SCANCODE_SEMICOLON:
            return Key::Semicolon;
        case SDL_SCANCODE_APOSTROPHE:
            return Key::Quote;
        case SDL_SCANCODE_GRAVE:
            return Key::Backquote;
        case SDL_SCANCODE_BACKSLASH:
            return Key::Backslash;
        case SDL_SCANCODE_LEFTBRACKET:
            return Key::LeftBracket;
        case SDL_SCANCODE_RIGHTBRACKET:
            return Key::RightBracket;
        default:
            return Key::None;
    }
}

/// Letters go by what is printed on them, all other keys by their place.
Key KeyOf(const SDL_Keysym& key)
{
    // On a French keyboard the key in the place of Q prints A and gives Key::A. The letters are
    // consecutive on both sides: 'c' is two after 'a' and becomes Key::C.
    if (key.sym >= SDLK_a && key.sym <= SDLK_z)
        return static_cast<Key>(static_cast<int>(Key::A) + key.sym - SDLK_a);
    // Digits therefore work by place even on layouts where their row prints other signs without
    // Shift.
    return KeyOf(key.scancode);
}

// SDL names the face buttons by letter, with A as the lowest. Buttons without a counterpart, such
// as paddles, give nothing, and Translate drops their events.
std::optional<PadButton> PadButtonOf(int button)
{
    switch (button) {
        case SDL_CONTROLLER_BUTTON_A:
            return PadButton::South;
        case SDL_CONTROLLER_BUTTON_B:
            return PadButton::East;
        case SDL_CONTROLLER_BUTTON_X:
            return PadButton::West;
        case SDL_CONTROLLER_BUTTON_Y:
            return PadButton::North;
        case SDL_CONTROLLER_BUTTON_START:
            return PadButton::Start;
        case SDL_CONTROLLER_BUTTON_BACK:
            return PadButton::Select;
        case SDL_CONTROLLER_BUTTON_LEFTSHOULDER:
            return PadButton::LeftShoulder;
        case SDL_CONTROLLER_BUTTON_RIGHTSHOULDER:
            return PadButton::RightShoulder;
        case SDL_CONTROLLER_BUTTON_LEFTSTICK:
            return PadButton::LeftStick;
        case SDL_CONTROLLER_BUTTON_RIGHTSTICK:
            return PadButton::RightStick;
        case SDL_CONTROLLER_BUTTON_DPAD_UP:
            return PadButton::Up;
        case SDL_CONTROLLER_BUTTON_DPAD_DOWN:
            return PadButton::Down;
        case SDL_CONTROLLER_BUTTON_DPAD_LEFT:
            return PadButton::Left;
        case SDL_CONTROLLER_BUTTON_DPAD_RIGHT:
            return PadButton::Right;
        default:
            return std::nullopt;
    }
}

bool IsTouchpad(SDL_TouchID device)
{
    const SDL_TouchDeviceType type = SDL_GetTouchDeviceType(device);
    // On an indirect device the finger is not on the screen itself, so its position there says
    // nothing about what it points at.
    return type == SDL_TOUCH_DEVICE_INDIRECT_ABSOLUTE || type == SDL_TOUCH_DEVICE_INDIRECT_RELATIVE;
}

}  // namespace

std::optional<InputEvent> Translate(const SDL_Event& event, Vector2 points, Vector2 pixels)
{
    using Kind = InputEvent::Kind;
    // SDL counts the mouse from the upper left, in window units that can be larger than a pixel.
    // With points 800x600 and pixels 1600x1200, (100, 150) becomes (200, 900). The lower limit of
    // 1 avoids dividing by zero for a window without size.
    const auto mouse = [&](int x, int y) {
        return Vector2{static_cast<float>(x) * pixels.x / std::max(points.x, 1.0f),
                       pixels.y - static_cast<float>(y) * pixels.y / std::max(points.y, 1.0f)};
    };
    const auto finger = [&](Kind kind) -> std::optional<InputEvent> {
        // A touchpad only moves the mouse; a mouse turned into a finger by the system would count twice.
        if (event.tfinger.touchId == SDL_MOUSE_TOUCHID || IsTouchpad(event.tfinger.touchId))
            return std::nullopt;
        // Finger positions run from 0 to 1 over the window, from the top down, so they need only
        // the pixel size: y 0.25 at a height of 1200 gives 900.
        return InputEvent::Touch(kind, event.tfinger.fingerId,
                                 {event.tfinger.x * pixels.x, (1 - event.tfinger.y) * pixels.y});
    };

    switch (event.type) {
        case SDL_FINGERDOWN:
            return finger(Kind::TouchBegan);
        case SDL_FINGERMOTION:
            return finger(Kind::TouchMoved);
        case SDL_FINGERUP:
            return finger(Kind::TouchEnded);
        case SDL_MOUSEMOTION:
            // SDL also makes mouse events out of touches. The finger events already report those.
            if (event.motion.which == SDL_TOUCH_MOUSEID)
                return std::nullopt;
            return InputEvent::MouseMove(mouse(event.motion.x, event.motion.y));
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP: {
            const auto& button = event.button;
            // Side buttons lie above SDL_BUTTON_RIGHT and have no counterpart in MouseButton.
            if (button.which == SDL_TOUCH_MOUSEID || button.button < SDL_BUTTON_LEFT ||
                button.button > SDL_BUTTON_RIGHT)
                return std::nullopt;
            // SDL numbers left, middle and right 1, 2 and 3; less SDL_BUTTON_LEFT they match the
            // order of MouseButton.
            return InputEvent::Mouse(static_cast<MouseButton>(button.button - SDL_BUTTON_LEFT),
                                     event.type == SDL_MOUSEBUTTONDOWN, mouse(button.x, button.y));
        }
        case SDL_MOUSEWHEEL:
            // The precise values keep fractions of a notch, as smooth wheels and touchpads send
            // them.
            return InputEvent::Wheel({event.wheel.preciseX, event.wheel.preciseY});
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            return InputEvent::KeyPress(KeyOf(event.key.keysym), event.type == SDL_KEYDOWN, event.key.repeat != 0);
        case SDL_TEXTINPUT:
            return InputEvent::Typed(event.text.text);
        case SDL_CONTROLLERDEVICEADDED:
            // Here `which` is a device index, while in the other controller events it is the
            // instance id. The id is therefore asked from the opened controller, so that later
            // events name the same pad. SDL reports buttons and axes only for controllers that are
            // open.
            if (SDL_GameController* pad = SDL_GameControllerOpen(event.cdevice.which))
                return InputEvent::Device(DeviceKind::Gamepad, true,
                                          SDL_JoystickInstanceID(SDL_GameControllerGetJoystick(pad)));
            return std::nullopt;
        case SDL_CONTROLLERDEVICEREMOVED:
            // The controller may not be open, in which case there is nothing to close, but the
            // removal is still reported.
            if (SDL_GameController* pad = SDL_GameControllerFromInstanceID(event.cdevice.which))
                SDL_GameControllerClose(pad);
            return InputEvent::Device(DeviceKind::Gamepad, false, event.cdevice.which);
        case SDL_CONTROLLERBUTTONDOWN:
        case SDL_CONTROLLERBUTTONUP:
            if (const auto button = PadButtonOf(event.cbutton.button))
                return InputEvent::Pad(*button, event.type == SDL_CONTROLLERBUTTONDOWN, event.cbutton.which);
            return std::nullopt;
        case SDL_CONTROLLERAXISMOTION: {
            // Checked before the cast, so an axis beyond SDL's list never becomes a PadAxis.
            if (event.caxis.axis >= SDL_CONTROLLER_AXIS_MAX)
                return std::nullopt;
            // The axes have the same order here; only up and down are the other way round.
            const auto axis = static_cast<PadAxis>(event.caxis.axis);
            // SDL's range is -32768 to 32767, so the lowest value would come out slightly below -1
            // without the limit.
            const float value = std::max(static_cast<float>(event.caxis.value) / 32767, -1.0f);
            // SDL counts down as positive. Both sticks are turned over here, while triggers and
            // horizontal axes keep their sign.
            const bool upright = axis == PadAxis::LeftY || axis == PadAxis::RightY;
            return InputEvent::Stick(axis, upright ? -value : value, event.caxis.which);
        }
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST || event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED)
                return InputEvent::Focus(event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED);
            return std::nullopt;
        // On phones, leaving and returning to the app end in the same focus events as on a
        // desktop.
        case SDL_APP_WILLENTERBACKGROUND:
            return InputEvent::Focus(false);
        case SDL_APP_DIDENTERFOREGROUND:
            return InputEvent::Focus(true);
        default:
            return std::nullopt;
    }
}

bool IsDualShock(int pad)
{
    // Finds only controllers that are open, as Translate leaves them after an added event. Any
    // other number gives the unknown type and so false.
    SDL_GameController* controller = SDL_GameControllerFromInstanceID(pad);
    const SDL_GameControllerType type =
        controller ? SDL_GameControllerGetType(controller) : SDL_CONTROLLER_TYPE_UNKNOWN;
    return type == SDL_CONTROLLER_TYPE_PS3 || type == SDL_CONTROLLER_TYPE_PS4 || type == SDL_CONTROLLER_TYPE_PS5;
}

}  // namespace engine
