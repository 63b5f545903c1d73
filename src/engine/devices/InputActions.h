#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/devices/InputEvent.h"
#include "engine/events/Event.h"

namespace engine {

class Devices;

/// A control of a device that drives an action. A key or button gives `direction` while it is held, so that four of
/// them make a stick.
struct InputBinding {
    enum class Control { Key, MouseButton, PadButton, PadStick };

    Control control = Control::Key;
    int id = 0;  ///< of the key or button; for a stick its horizontal axis
    Vector2 direction{1, 0};
    std::string scheme;  ///< "Gamepad", "Keyboard"

    static InputBinding Of(Key key, Vector2 direction = {1, 0});
    static InputBinding Of(PadButton button, Vector2 direction = {1, 0});
    static InputBinding LeftStick();
    static InputBinding RightStick();
};

/// Something the player does, whatever the device: "button_confirm". Steady for the whole frame.
class InputAction {
public:
    const std::string& Name() const { return name_; }
    Vector2 Value() const { return value_; }
    bool InProgress() const { return inProgress_; }  ///< touched at all, or held towards its completion
    bool Held() const { return held_; }              ///< pushed more than half
    bool Pressed() const { return pressed_; }        ///< began to be held in this frame
    bool Released() const { return released_; }
    bool Performed() const { return performed_; }  ///< done in this frame: pressed, moved, or held long enough

    float holdSeconds = 0;  ///< a press counts as done after this long

    Event<const InputAction&> onStarted;    ///< first touched
    Event<const InputAction&> onPerformed;  ///< done; for a stick, every time it moves
    Event<const InputAction&> onCancelled;  ///< let go

private:
    friend class InputActions;
    enum class Moment { Started, Performed, Cancelled };

    void Update(Vector2 value, float seconds, std::vector<Moment>& moments);
    void Call(Moment moment);
    bool HasStick() const;

    std::string name_;
    std::vector<InputBinding> bindings_;
    Vector2 value_;
    float heldFor_ = 0;
    bool inProgress_ = false, held_ = false, pressed_ = false, released_ = false, performed_ = false, done_ = false;
    bool stale_ = false;  ///< held since before its map was switched on: counts once let go
};

/// Named actions in maps. An action is found by "map/action".
class InputActions {
public:
    /// The map "gameplay", switched off at first, with its usual keys and buttons.
    static InputActions Usual();

    InputAction& Add(std::string_view map, std::string name, std::vector<InputBinding> bindings);
    /// Null for a name unknown. Stays where it is as long as this object lives.
    InputAction* Find(std::string_view path);

    /// A map switched off lets go of its actions. At once, so that nobody still sees a press.
    void SetEnabled(std::string_view map, bool enabled);
    bool IsEnabled(std::string_view map) const;

    /// Only controls of these schemes count; names unknown are skipped, and none at all lets every control count.
    void SetSchemes(const std::vector<std::string>& schemes);
    bool HasScheme(std::string_view name) const;

    /// Once a frame, after the devices.
    void Update(const Devices& devices, float seconds);

private:
    struct Map {
        std::string name;
        bool enabled = true;
        std::vector<std::unique_ptr<InputAction>> actions;
    };
    Map* FindMap(std::string_view name);

    std::vector<std::unique_ptr<Map>> maps_;
    std::vector<std::string> schemes_;
};

}  // namespace engine
