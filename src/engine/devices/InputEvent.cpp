/*
 * Builds input events and translates between keys and their names. Each factory fills in the
 * fields its kind of event needs and leaves the others at their defaults, with a press stored as 1
 * and a release as 0. Names sit in a table indexed by the key's number, which the search by name
 * walks from the start.
 */
#include "engine/devices/InputEvent.h"

#include <algorithm>
#include <cctype>
#include <cstring>

namespace engine {
namespace {

// In the order of the enumeration.
constexpr std::array<std::string_view, std::size_t(Key::Count)> kNames{
    "None",   "A",         "B",       "C",         "D",         "E",           "F",           "G",      "H",
    "I",      "J",         "K",       "L",         "M",         "N",           "O",           "P",      "Q",
    "R",      "S",         "T",       "U",         "V",         "W",           "X",           "Y",      "Z",
    "Digit0", "Digit1",    "Digit2",  "Digit3",    "Digit4",    "Digit5",      "Digit6",      "Digit7", "Digit8",
    "Digit9", "F1",        "F2",      "F3",        "F4",        "F5",          "F6",          "F7",     "F8",
    "F9",     "F10",       "F11",     "F12",       "Escape",    "Enter",       "Tab",         "Space",  "Backspace",
    "Delete", "Insert",    "Home",    "End",       "PageUp",    "PageDown",    "Left",        "Right",  "Up",
    "Down",   "Shift",     "Control", "Alt",       "Meta",      "Minus",       "Equals",      "Comma",  "Period",
    "Slash",  "Semicolon", "Quote",   "Backquote", "Backslash", "LeftBracket", "RightBracket"};
// A table that is too short leaves its last entries empty, which this catches; one too long does
// not compile. Names in the wrong order go unnoticed.
static_assert(!kNames.back().empty(), "a key without a name");

}  // namespace

Key KeyByName(std::string_view name)
{
    // The characters are taken as unsigned because std::tolower is undefined for negative values
    // other than EOF.
    const auto same = [](unsigned char a, unsigned char b) { return std::tolower(a) == std::tolower(b); };
    // Lengths must match too, so "F1" does not find "F10", and an empty name finds nothing.
    for (std::size_t i = 0; i < kNames.size(); ++i)
        if (std::equal(name.begin(), name.end(), kNames[i].begin(), kNames[i].end(), same))
            return static_cast<Key>(i);
    return Key::None;
}

std::string_view NameOf(Key key)
{
    // Count and anything above it give "None" instead of reading past the table.
    return key < Key::Count ? kNames[std::size_t(key)] : kNames[0];
}

InputEvent InputEvent::Touch(Kind kind, std::int64_t finger, Vector2 position)
{
    return {.kind = kind, .device = DeviceKind::Touchscreen, .id = finger, .position = position};
}

InputEvent InputEvent::MouseMove(Vector2 position)
{
    return {.kind = Kind::MouseMoved, .device = DeviceKind::Mouse, .position = position};
}

InputEvent InputEvent::Mouse(engine::MouseButton button, bool down, Vector2 position)
{
    return {.kind = Kind::MouseButton,
            .device = DeviceKind::Mouse,
            .id = static_cast<int>(button),
            .position = position,
            .value = down ? 1.0f : 0.0f};
}

InputEvent InputEvent::Wheel(Vector2 notches)
{
    return {.kind = Kind::MouseWheel, .device = DeviceKind::Mouse, .position = notches};
}

InputEvent InputEvent::KeyPress(engine::Key key, bool down, bool repeat)
{
    return {.kind = Kind::Key,
            .device = DeviceKind::Keyboard,
            .id = static_cast<int>(key),
            .value = down ? 1.0f : 0.0f,
            .repeat = repeat};
}

InputEvent InputEvent::Typed(std::string_view text)
{
    InputEvent event{.kind = Kind::Text, .device = DeviceKind::Keyboard};
    // Leaves one byte for the closing zero, which is already there because the array starts out
    // zeroed.
    std::size_t size = std::min(text.size(), event.text.size() - 1);
    // Looks at the first byte left out. If it continues a letter, the cut moves back to where that
    // letter begins: 30 plain letters and a two-byte one make 32 bytes, so size goes from 31 to 30
    // and the last letter is dropped whole.
    while (size < text.size() && size > 0 && (text[size] & 0xC0) == 0x80)  // never half a letter
        --size;
    std::memcpy(event.text.data(), text.data(), size);
    return event;
}

InputEvent InputEvent::Pad(engine::PadButton button, bool down, int pad)
{
    return {.kind = Kind::PadButton,
            .device = DeviceKind::Gamepad,
            .id = static_cast<int>(button),
            .pad = pad,
            .value = down ? 1.0f : 0.0f};
}

InputEvent InputEvent::Stick(engine::PadAxis axis, float value, int pad)
{
    return {
        .kind = Kind::PadAxis, .device = DeviceKind::Gamepad, .id = static_cast<int>(axis), .pad = pad, .value = value};
}

InputEvent InputEvent::Device(DeviceKind device, bool added, int pad)
{
    return {.kind = added ? Kind::DeviceAdded : Kind::DeviceRemoved, .device = device, .pad = pad};
}

InputEvent InputEvent::Focus(bool gained)
{
    return {.kind = gained ? Kind::FocusGained : Kind::FocusLost};
}

}  // namespace engine
