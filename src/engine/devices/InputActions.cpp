/*
 * Turns the state of keys, buttons and sticks into named actions, once a frame. Update sums what
 * an action's bindings read from the devices, caps the sum at length one and hands it to the
 * action, which works out its flags and lists the moments that occurred. Listeners are called only
 * when the loop over all maps has ended. Switching a map off feeds its actions a zero value
 * through the same step and calls their listeners at once. Maps and actions are separate heap
 * objects, so a pointer from Add or Find survives later additions.
 */
#include "engine/devices/InputActions.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/devices/Devices.h"
#include "engine/devices/StickDrift.h"

namespace engine {
namespace {

// Applies to the length of the value, so a stick is held from half its reach on, in whatever
// direction.
constexpr float kHalfway = 0.5f;

Vector2 Read(const InputBinding& binding, const Devices& devices)
{
    using Control = InputBinding::Control;
    const auto id = static_cast<std::size_t>(binding.id);
    switch (binding.control) {
        case Control::Key:
            return devices.Held(static_cast<Key>(id)) ? binding.direction : Vector2();
        case Control::MouseButton:
            return devices.Held(static_cast<MouseButton>(id)) ? binding.direction : Vector2();
        case Control::PadButton:
            // One gamepad with the button down is enough; several of them still give the direction
            // only once.
            for (const Gamepad& pad : devices.Gamepads())
                if (pad.buttons.Held(id))
                    return binding.direction;
            return {};
        case Control::PadStick: {
            // The stick pushed furthest wins instead of a sum, so idle gamepads change nothing. On
            // a tie the first stays, and without a gamepad the result is zero.
            Vector2 furthest;
            for (const Gamepad& pad : devices.Gamepads()) {
                // Relies on each vertical axis following its horizontal one in PadAxis. Drift is
                // taken off before the lengths are compared.
                const Vector2 stick = WithoutDrift({pad.axes[id], pad.axes[id + 1]});
                if (stick.LengthSquared() > furthest.LengthSquared())
                    furthest = stick;
            }
            return furthest;
        }
    }
    return {};
}

/// Went down and up again between two frames.
bool WasTapped(const InputBinding& binding, const Devices& devices)
{
    using Control = InputBinding::Control;
    const auto id = static_cast<std::size_t>(binding.id);
    const auto tapped = [](const auto& buttons, auto button) {
        // Both edges in one frame with the button up again, which a look at Held() alone would
        // miss. A button that ends the frame down is left to Read.
        return buttons.Pressed(button) && buttons.Released(button) && !buttons.Held(button);
    };
    switch (binding.control) {
        case Control::Key:
            return tapped(devices, static_cast<Key>(id));
        case Control::MouseButton:
            return tapped(devices, static_cast<MouseButton>(id));
        case Control::PadButton:
            return std::any_of(devices.Gamepads().begin(), devices.Gamepads().end(),
                               [&](const Gamepad& pad) { return tapped(pad.buttons, id); });
        default:
            return false;
    }
}

}  // namespace

InputBinding InputBinding::Of(Key key, Vector2 direction)
{
    return {Control::Key, static_cast<int>(key), direction, "Keyboard"};
}

InputBinding InputBinding::Of(PadButton button, Vector2 direction)
{
    return {Control::PadButton, static_cast<int>(button), direction, "Gamepad"};
}

InputBinding InputBinding::LeftStick()
{
    // The direction stays empty because Read takes a stick's value from its axes and never looks
    // at it.
    return {Control::PadStick, static_cast<int>(PadAxis::LeftX), {}, "Gamepad"};
}
InputBinding InputBinding::RightStick()
{
    return {Control::PadStick, static_cast<int>(PadAxis::RightX), {}, "Gamepad"};
}

// --- One action

bool InputAction::HasStick() const
{
    // One stick among the bindings is enough: "stick_move" counts as a stick although it also has
    // four keys.
    return std::any_of(bindings_.begin(), bindings_.end(),
                       [](const InputBinding& b) { return b.control == InputBinding::Control::PadStick; });
}

void InputAction::Call(Moment moment)
{
    (moment == Moment::Started ? onStarted : moment == Moment::Performed ? onPerformed : onCancelled).Raise(*this);
}

void InputAction::Update(Vector2 value, float seconds, std::vector<Moment>& moments)
{
    // Both compare with zero or the previous value, so they have to come before value_ is
    // overwritten.
    const bool touched = value != Vector2(), changed = value != value_;
    const bool down = value.LengthSquared() >= kHalfway * kHalfway;
    value_ = value;
    // The two edges need last frame's held_, so it is replaced only after them.
    pressed_ = down && !held_;
    released_ = !down && held_;
    held_ = down;
    performed_ = false;

    // The first frame adds no time. With holdSeconds at 0.2 and frames of 0.125 s, heldFor_ runs
    // 0, 0.125, 0.25, and the action is performed in the third frame.
    if (touched && !inProgress_) {
        inProgress_ = true;
        done_ = false;
        heldFor_ = 0;
        moments.push_back(Moment::Started);
    } else if (touched) {
        heldFor_ += seconds;
    }
    // With a hold time, done_ allows one completion per touch. Without one, each change of value
    // performs the action again, which for a single button means once, on the press.
    if (touched && (holdSeconds > 0 ? !done_ && heldFor_ >= holdSeconds : changed)) {
        performed_ = done_ = true;
        moments.push_back(Moment::Performed);
    }
    // Sent whenever the touch ends, also after the action was performed.
    if (!touched && inProgress_) {
        inProgress_ = false;
        moments.push_back(Moment::Cancelled);
    }
}

// --- All of them

InputActions InputActions::Usual()
{
    const auto arrows = [](Key up, Key down, Key left, Key right) {
        return std::vector{InputBinding::Of(up, {0, 1}), InputBinding::Of(down, {0, -1}),
                           InputBinding::Of(left, {-1, 0}), InputBinding::Of(right, {1, 0})};
    };
    const auto both = [](InputBinding first, std::vector<InputBinding> more) {
        more.insert(more.begin(), std::move(first));
        return more;
    };
    InputActions actions;
    constexpr std::string_view map = "gameplay";
    // Stick and keys add up in Update, which caps the sum, so using both is no faster than one.
    actions.Add(map, "stick_move", both(InputBinding::LeftStick(), arrows(Key::W, Key::S, Key::A, Key::D)));
    actions.Add(map, "stick_precisemove", {InputBinding::LeftStick()});
    actions.Add(map, "stick_scroll", {InputBinding::RightStick()});
    actions.Add(map, "button_confirm", {InputBinding::Of(PadButton::South), InputBinding::Of(Key::Enter)});
    actions.Add(map, "button_heldconfirm", {InputBinding::Of(PadButton::West)}).holdSeconds = 0.2f;
    actions.Add(map, "button_cancel", {InputBinding::Of(PadButton::East)});
    actions.Add(map, "button_start", {InputBinding::Of(PadButton::Start)});
    actions.Add(map, "button_select", {InputBinding::Of(PadButton::Select)});
    actions.Add(map, "button_left", {InputBinding::Of(PadButton::LeftShoulder)});
    actions.Add(map, "button_right", {InputBinding::Of(PadButton::RightShoulder)});
    actions.Add(map, "button_mode", {InputBinding::Of(PadButton::LeftStick)});
    actions.Add(map, "button_secondary", {InputBinding::Of(PadButton::North)});
    actions.Add(map, "button_nav", arrows(Key::Up, Key::Down, Key::Left, Key::Right));
    // The four pad buttons join the arrow keys in the same action. Find must succeed here, so its
    // path has to match the action added just above.
    for (const auto& [button, direction] :
         {std::pair{PadButton::Up, Vector2{0, 1}}, std::pair{PadButton::Down, Vector2{0, -1}},
          std::pair{PadButton::Left, Vector2{-1, 0}}, std::pair{PadButton::Right, Vector2{1, 0}}})
        actions.Find("gameplay/button_nav")->bindings_.push_back(InputBinding::Of(button, direction));
    // Comes after the actions, since the map exists only from the first Add. Nothing is in
    // progress yet, so no listener is called.
    actions.SetEnabled(map, false);
    return actions;
}

InputActions::Map* InputActions::FindMap(std::string_view name)
{
    const auto found = std::find_if(maps_.begin(), maps_.end(), [name](const auto& map) { return map->name == name; });
    return found == maps_.end() ? nullptr : found->get();
}

// Creates the map, switched on, when its name is new. Names are not compared with those already
// there; of two equal ones Find gives the first.
InputAction& InputActions::Add(std::string_view map, std::string name, std::vector<InputBinding> bindings)
{
    Map* home = FindMap(map);
    if (!home) {
        maps_.push_back(std::make_unique<Map>());
        home = maps_.back().get();
        home->name = map;
    }
    InputAction& action = *home->actions.emplace_back(std::make_unique<InputAction>());
    action.name_ = std::move(name);
    action.bindings_ = std::move(bindings);
    return action;
}

InputAction* InputActions::Find(std::string_view path)
{
    // Splits at the first slash: "gameplay/a/b" looks for "a/b" in "gameplay". A path without a
    // slash finds nothing.
    const std::size_t slash = path.find('/');
    Map* map = slash == std::string_view::npos ? nullptr : FindMap(path.substr(0, slash));
    if (!map)
        return nullptr;
    for (const auto& action : map->actions)
        if (action->name_ == path.substr(slash + 1))
            return action.get();
    return nullptr;
}

void InputActions::SetEnabled(std::string_view name, bool enabled)
{
    Map* map = FindMap(name);
    if (!map) {
        Log::Warning(fmt::format("There is no input map \"{}\"", name));
        return;
    }
    if (map->enabled == enabled)
        return;
    // Set before the listeners run, so one that switches the same map off again returns early
    // instead of starting over.
    map->enabled = enabled;
    if (enabled)
        return;
    for (const auto& action : map->actions) {
        std::vector<InputAction::Moment> moments;
        // Must be read before Update clears held_. Without the mark, a key still down would count
        // as a new press once the map is on again. Sticks are exempt and act at once.
        action->stale_ = action->held_ && !action->HasStick();
        action->Update({}, 0, moments);
        // Update has just set this for a held action, but letting go by switching off is not a
        // release by the player.
        action->released_ = false;
        for (const InputAction::Moment moment : moments)
            action->Call(moment);
    }
}

bool InputActions::IsEnabled(std::string_view name) const
{
    return std::any_of(maps_.begin(), maps_.end(),
                       [name](const auto& map) { return map->name == name && map->enabled; });
}

void InputActions::SetSchemes(const std::vector<std::string>& schemes)
{
    // Names are checked against the bindings present now, so actions have to be added first. If
    // every name is unknown the list ends up empty, and then no control is filtered out.
    schemes_.clear();
    std::copy_if(schemes.begin(), schemes.end(), std::back_inserter(schemes_),
                 [this](const std::string& name) { return HasScheme(name); });
}

bool InputActions::HasScheme(std::string_view name) const
{
    for (const auto& map : maps_)
        for (const auto& action : map->actions)
            for (const InputBinding& binding : action->bindings_)
                if (binding.scheme == name)
                    return true;
    return false;
}

void InputActions::Update(const Devices& devices, float seconds)
{
    // Collected here and raised after the loops, when all flags are final.
    std::vector<std::pair<InputAction*, InputAction::Moment>> all;
    std::vector<InputAction::Moment> moments;
    for (const auto& map : maps_) {
        for (const auto& action : map->actions) {
            Vector2 value;
            for (const InputBinding& binding : action->bindings_) {
                if (!schemes_.empty() && std::find(schemes_.begin(), schemes_.end(), binding.scheme) == schemes_.end())
                    continue;
                value += Read(binding, devices);
                // A tap between frames counts as held for this frame, and the next one reads zero
                // and ends it. An action already held needs no such help.
                if (!action->held_ && WasTapped(binding, devices))
                    value += binding.direction;
            }
            // W and D give (1, 1), which becomes about (0.71, 0.71), so a diagonal is no stronger
            // than a straight push. Shorter values, such as a half-pushed stick, stay as they are.
            if (value.LengthSquared() > 1)
                value = value.Normalized();
            // Keeps watching while the map is off: a key down in the last frame before it is
            // switched on has to be let go first.
            if (!map->enabled) {
                action->stale_ = value != Vector2() && !action->HasStick();
                continue;
            }
            if (action->stale_) {
                action->stale_ = value != Vector2();
                value = {};
            }
            // Shared by all actions, so leftovers would be raised for the wrong one.
            moments.clear();
            action->Update(value, seconds, moments);
            for (const InputAction::Moment moment : moments)
                all.emplace_back(action.get(), moment);
        }
    }
    // Listeners find the whole frame in place. One may switch the map off, which ends the later ones' presses.
    for (const auto& [action, moment] : all)
        if (action->inProgress_ || moment == InputAction::Moment::Cancelled)
            action->Call(moment);
}

}  // namespace engine
