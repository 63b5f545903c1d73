#pragma once

#include <array>
#include <cstdint>
#include <string_view>

#include "engine/base/Math.h"

namespace engine {

enum class DeviceKind { Touchscreen, Mouse, Keyboard, Gamepad };

enum class MouseButton { Left, Middle, Right };

// clang-format off
enum class Key {
    None,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    Escape, Enter, Tab, Space, Backspace, Delete, Insert, Home, End, PageUp, PageDown,
    Left, Right, Up, Down,
    Shift, Control, Alt, Meta,
    Minus, Equals, Comma, Period, Slash, Semicolon, Quote, Backquote, Backslash, LeftBracket, RightBracket,
    Count
};
// clang-format on

/// "Escape", "A", "Digit1": as in the enumeration, whatever the case. `Key::None` for a name unknown.
Key KeyByName(std::string_view name);
std::string_view NameOf(Key key);

/// Buttons by place, so that the same thumb does the same thing on every gamepad.
enum class PadButton {
    South,
    East,
    West,
    North,
    Start,
    Select,
    LeftShoulder,
    RightShoulder,
    LeftStick,
    RightStick,
    Up,
    Down,
    Left,
    Right,
    Count
};

enum class PadAxis { LeftX, LeftY, RightX, RightY, LeftTrigger, RightTrigger, Count };  ///< up and right are positive

/// Something that a device did. The window makes these from what the system reports; tests and the driver make their
/// own.
struct InputEvent {
    enum class Kind {
        TouchBegan,
        TouchMoved,
        TouchEnded,
        TouchCancelled,
        MouseMoved,
        MouseButton,
        MouseWheel,
        Key,
        Text,
        PadButton,
        PadAxis,
        DeviceAdded,
        DeviceRemoved,
        FocusLost,
        FocusGained
    };

    Kind kind = Kind::FocusGained;
    DeviceKind device = DeviceKind::Touchscreen;
    std::int64_t id = 0;  ///< finger, button, key or axis; for devices that come and go, and for gamepads, see `pad`
    int pad = 0;          ///< which gamepad
    Vector2 position;     ///< screen pixels from the lower left corner; for the wheel, notches turned
    float value = 0;      ///< 1 down, 0 up; -1 to 1 for an axis
    bool repeat = false;  ///< a key held down that types again
    std::array<char, 32> text{};  ///< UTF-8

    static InputEvent Touch(Kind kind, std::int64_t finger, Vector2 position);
    static InputEvent MouseMove(Vector2 position);
    static InputEvent Mouse(engine::MouseButton button, bool down, Vector2 position);
    static InputEvent Wheel(Vector2 notches);
    static InputEvent KeyPress(engine::Key key, bool down, bool repeat = false);
    static InputEvent Typed(std::string_view text);  ///< up to 31 bytes
    static InputEvent Pad(engine::PadButton button, bool down, int pad = 0);
    static InputEvent Stick(engine::PadAxis axis, float value, int pad = 0);
    static InputEvent Device(DeviceKind device, bool added, int pad = 0);
    static InputEvent Focus(bool gained);
};

}  // namespace engine
