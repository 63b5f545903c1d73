#pragma once

#include <array>
#include <bitset>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/devices/InputEvent.h"
#include "engine/events/Event.h"

namespace engine {

class PointerSource;

/// A finger never hovers, but a cursor does, while its button is up.
enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled, Hovering };

struct Touch {
    std::int64_t id = 0;
    Vector2 position;  ///< screen pixels from the lower left corner
    Vector2 delta;     ///< moved since the last frame
    TouchPhase phase = TouchPhase::Began;
};

/// The buttons of a device in this frame. One that went down and up within a frame was pressed and released, and isn't
/// held.
template <std::size_t Count>
class Buttons {
public:
    bool Held(std::size_t i) const { return held_[i]; }
    bool Pressed(std::size_t i) const { return pressed_[i]; }
    bool Released(std::size_t i) const { return released_[i]; }
    bool AnyHeld() const { return held_.any(); }
    bool AnyPressed() const { return pressed_.any(); }

private:
    friend class Devices;
    void Set(std::size_t i, bool down)
    {
        (down ? pressed_ : released_)[i] = (down ? pressed_ : released_)[i] || held_[i] != down;
        held_[i] = down;
    }
    void NewFrame()
    {
        pressed_.reset();
        released_.reset();
    }
    void LetGo()
    {
        released_ |= held_;
        held_.reset();
    }

    std::bitset<Count> held_, pressed_, released_;
};

struct Gamepad {
    int id = 0;
    Buttons<std::size_t(PadButton::Count)> buttons;
    std::array<float, std::size_t(PadAxis::Count)> axes{};

    bool Held(PadButton b) const { return buttons.Held(std::size_t(b)); }
    bool Pressed(PadButton b) const { return buttons.Pressed(std::size_t(b)); }
    bool Released(PadButton b) const { return buttons.Released(std::size_t(b)); }
    float Axis(PadAxis a) const { return axes[std::size_t(a)]; }
};

/// Text or a key that an input field takes, in the order typed. Held keys come again and again.
struct Typed {
    std::string text;  ///< empty for a key
    Key key = Key::None;
};

/// Touchscreen, mouse, keyboard and gamepads as they are in this frame. Events are queued when they come and count from
/// the next `Update`, so a press is the same for everyone who asks within the frame.
class Devices {
public:
    /// The left mouse button is this finger, so that the game can be played on a desktop.
    static constexpr std::int64_t kMouseFinger = -1;

    void Push(const InputEvent& event) { queue_.push_back(event); }
    /// Once a frame, before anything looks.
    void Update();

    /// Fingers in the order in which they came; one that was lifted in this frame is still listed.
    std::span<const Touch> Touches() const { return touches_; }

    Vector2 MousePosition() const { return mousePosition_; }
    Vector2 MouseDelta() const { return mouseDelta_; }
    Vector2 Wheel() const { return wheel_; }  ///< notches turned in this frame, up is positive
    bool Held(MouseButton b) const { return mouse_.Held(std::size_t(b)); }
    bool Pressed(MouseButton b) const { return mouse_.Pressed(std::size_t(b)); }
    bool Released(MouseButton b) const { return mouse_.Released(std::size_t(b)); }

    bool Held(Key k) const { return keys_.Held(std::size_t(k)); }
    bool Pressed(Key k) const { return keys_.Pressed(std::size_t(k)); }
    bool Released(Key k) const { return keys_.Released(std::size_t(k)); }
    bool AnyKeyHeld() const { return keys_.AnyHeld(); }
    bool AnyKeyPressed() const { return keys_.AnyPressed(); }
    std::span<const Typed> TypedText() const { return typed_; }

    std::span<const Gamepad> Gamepads() const { return pads_; }

    bool HasFocus() const { return focus_; }
    void SetCursorVisible(bool visible) { cursor_ = visible; }
    bool IsCursorVisible() const { return cursor_; }
    /// An input field wants text; a phone shows its keyboard.
    void SetTextInput(bool wanted) { textInput_ = wanted; }
    bool WantsTextInput() const { return textInput_; }

    /// Where the interface takes its pointer from: the real devices, or what stands in for them as long as that lives.
    PointerSource& Pointer();
    void SetPointer(std::weak_ptr<PointerSource> source) { pointer_ = std::move(source); }

    // Raised within `Update`, once the state of the new frame stands.
    Event<DeviceKind, bool> onDeviceChanged;  ///< came (true) or went
    Event<DeviceKind> onControlMoved;         ///< a control changed by more than 0.01
    Event<DeviceKind, int> onButtonPressed;   ///< any button or key; the number is that of its enum
    Event<bool> onFocusChanged;               ///< gained (true) or lost

    Devices();
    ~Devices();

private:
    struct Notice {
        enum class Kind { Device, Moved, Pressed, Focus } kind;
        DeviceKind device;
        int number;
    };

    void Take(const InputEvent& event);
    void TakeTouch(const InputEvent& event);
    void TakeButton(const InputEvent& event, bool wasHeld);
    void LetGoOfEverything();
    Gamepad& Pad(int id);
    void Moved(DeviceKind device);
    void Tell(Notice notice);

    std::vector<InputEvent> queue_, taken_;
    std::vector<InputEvent> later_;  ///< of fingers that have already begun or ended in this frame
    std::vector<Touch> touches_;
    Buttons<3> mouse_;
    Buttons<std::size_t(Key::Count)> keys_;
    std::vector<Gamepad> pads_;
    std::vector<Typed> typed_;
    std::vector<Notice> notices_;
    Vector2 mousePosition_, mouseDelta_, wheel_;
    bool focus_ = true, cursor_ = true, textInput_ = false;
    std::unique_ptr<PointerSource> real_;
    std::weak_ptr<PointerSource> pointer_;
};

/// What drives the pointer of the interface. A gamepad's cursor overrides it and answers in the mouse's place.
class PointerSource {
public:
    explicit PointerSource(const Devices& devices) : devices_(devices) {}
    virtual ~PointerSource() = default;

    virtual std::span<const Touch> Touches() const { return devices_.Touches(); }
    virtual bool HasMouse() const { return true; }
    virtual Vector2 MousePosition() const { return devices_.MousePosition(); }
    virtual Vector2 Wheel() const { return devices_.Wheel(); }
    virtual bool Held(MouseButton b) const { return devices_.Held(b); }
    virtual bool Pressed(MouseButton b) const { return devices_.Pressed(b); }
    virtual bool Released(MouseButton b) const { return devices_.Released(b); }

private:
    const Devices& devices_;
};

}  // namespace engine
