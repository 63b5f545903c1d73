/*
 * Turns the events queued since the last frame into one steady picture of touches, mouse, keys and
 * gamepads. `Update` first wipes what counted for a single frame, then feeds each event through
 * `Take`, which changes the state and notes what listeners should hear. Only after the last event
 * are the notices raised, so a listener sees the finished frame. The left mouse button also runs
 * through the touch code as a finger of its own. Touch events that come too early for their finger
 * wait in `later_` for the next `Update`.
 */
#include "engine/devices/Devices.h"

#include <algorithm>
#include <utility>

#include "engine/devices/StickDrift.h"

namespace engine {

using Kind = InputEvent::Kind;

/// How far the stick or trigger that this axis belongs to is pushed.
static Vector2 PushOf(const Gamepad& pad, std::size_t axis)
{
    if (axis >= std::size_t(PadAxis::LeftTrigger))
        return {pad.axes[axis], 0};
    // Rounds down to the even axis of the pair: axis 3 gives 2, so 2 and 3 are read together. This
    // needs the sticks to stand before the triggers in `PadAxis`, each as x and then y.
    const std::size_t x = axis / 2 * 2;
    return WithoutDrift({pad.axes[x], pad.axes[x + 1]});
}

// The source keeps a reference to this very object and reads its state through it.
Devices::Devices() : real_(std::make_unique<PointerSource>(*this)) {}
Devices::~Devices() = default;

PointerSource& Devices::Pointer()
{
    // Whoever stands in belongs to a component, which outlives this call.
    const std::shared_ptr<PointerSource> other = pointer_.lock();
    return other ? *other : *real_;
}

void Devices::Update()
{
    // A finger that ended stayed listed for the frame of its end and goes now. The others start at
    // rest until an event moves them.
    std::erase_if(touches_,
                  [](const Touch& t) { return t.phase == TouchPhase::Ended || t.phase == TouchPhase::Cancelled; });
    for (Touch& touch : touches_) {
        touch.phase = TouchPhase::Stationary;
        touch.delta = {};
    }
    mouse_.NewFrame();
    keys_.NewFrame();
    for (Gamepad& pad : pads_)
        pad.buttons.NewFrame();
    typed_.clear();
    mouseDelta_ = wheel_ = {};

    // Events held back last time go before the new ones, which keeps each finger's events in
    // order. The swap leaves `later_` empty, ready to be filled again by the loop.
    taken_.clear();
    taken_.swap(later_);
    taken_.insert(taken_.end(), queue_.begin(), queue_.end());
    queue_.clear();
    for (const InputEvent& event : taken_)
        Take(event);

    // The list is taken out first, so a listener that gets back into `Update` can't change it
    // under this loop.
    const std::vector<Notice> notices = std::exchange(notices_, {});
    for (const Notice& notice : notices)
        Tell(notice);
}

void Devices::Tell(Notice notice)
{
    switch (notice.kind) {
        case Notice::Kind::Device:
            onDeviceChanged(notice.device, notice.number != 0);
            break;
        case Notice::Kind::Moved:
            onControlMoved(notice.device);
            break;
        case Notice::Kind::Pressed:
            onButtonPressed(notice.device, notice.number);
            break;
        case Notice::Kind::Focus:
            onFocusChanged(notice.number != 0);
            break;
    }
}

void Devices::Moved(DeviceKind device)
{
    // One notice per device and frame is enough, however many of its controls moved.
    const bool known = std::any_of(notices_.begin(), notices_.end(), [device](const Notice& n) {
        return n.kind == Notice::Kind::Moved && n.device == device;
    });
    if (!known)
        notices_.push_back({Notice::Kind::Moved, device, 0});
}

void Devices::TakeButton(const InputEvent& event, bool wasHeld)
{
    // `wasHeld` has to be the state before the event, so callers ask for it before they call
    // `Set`. An event that changes nothing gives no notice, and a release counts as movement only.
    if (wasHeld == (event.value != 0))
        return;
    Moved(event.device);
    if (!wasHeld)
        notices_.push_back({Notice::Kind::Pressed, event.device, static_cast<int>(event.id)});
}

void Devices::Take(const InputEvent& event)
{
    // A negative id would become a huge number here and fail the upper bounds below.
    const auto id = static_cast<std::size_t>(event.id);
    const bool down = event.value != 0;
    switch (event.kind) {
        case Kind::TouchBegan:
        case Kind::TouchMoved:
        case Kind::TouchEnded:
        case Kind::TouchCancelled:
            TakeTouch(event);
            break;
        case Kind::MouseMoved:
            if ((event.position - mousePosition_).Length() > 0.01f)
                Moved(DeviceKind::Mouse);
            // Steps add up over the frame: from x = 100 to 103 and back to 101 gives 3 - 2 = 1.
            mouseDelta_ += event.position - mousePosition_;
            mousePosition_ = event.position;
            if (Held(MouseButton::Left)) {
                InputEvent touch = InputEvent::Touch(Kind::TouchMoved, kMouseFinger, event.position);
                touch.device = DeviceKind::Mouse;
                TakeTouch(touch);
            }
            break;
        case Kind::MouseButton:
            if (id >= 3)
                break;
            TakeButton(event, mouse_.Held(id));
            mouseDelta_ += event.position - mousePosition_;
            mousePosition_ = event.position;
            // `Set` comes after this, so `Held` still tells the old state, and the finger begins
            // or ends only when the button really changes.
            if (event.id == static_cast<int>(MouseButton::Left) && mouse_.Held(id) != down) {
                InputEvent touch =
                    InputEvent::Touch(down ? Kind::TouchBegan : Kind::TouchEnded, kMouseFinger, event.position);
                touch.device = DeviceKind::Mouse;
                TakeTouch(touch);
            }
            mouse_.Set(id, down);
            break;
        case Kind::MouseWheel:
            wheel_ += event.position;
            Moved(DeviceKind::Mouse);
            break;
        case Kind::Key:
            if (event.id <= 0 || id >= std::size_t(Key::Count))
                break;
            // Input fields get the first press and every repeat, while a repeat goes no further
            // than this and never counts as pressed again.
            if (down && (event.repeat || !keys_.Held(id)))
                typed_.push_back({{}, static_cast<Key>(event.id)});
            if (event.repeat)
                break;
            TakeButton(event, keys_.Held(id));
            keys_.Set(id, down);
            break;
        case Kind::Text:
            typed_.push_back({event.text.data(), Key::None});
            break;
        case Kind::PadButton:
            if (id >= std::size_t(PadButton::Count))
                break;
            TakeButton(event, Pad(event.pad).buttons.Held(id));
            Pad(event.pad).buttons.Set(id, down);
            break;
        case Kind::PadAxis: {
            if (id >= std::size_t(PadAxis::Count))
                break;
            Gamepad& pad = Pad(event.pad);
            // Both pushes are measured after drift is taken out of a stick. A trigger going from
            // 0.2 to 0.205 is stored but gives no notice.
            const Vector2 before = PushOf(pad, id);
            pad.axes[id] = event.value;
            // A worn one that lies on the table must not take the game from the mouse.
            if (Distance(PushOf(pad, id), before) > 0.01f)
                Moved(DeviceKind::Gamepad);
            break;
        }
        case Kind::DeviceAdded:
            if (event.device == DeviceKind::Gamepad)
                Pad(event.pad);  // gives notice itself
            else
                notices_.push_back({Notice::Kind::Device, event.device, 1});
            break;
        case Kind::DeviceRemoved:
            // The removal of a gamepad that isn't listed passes without a notice.
            if (event.device == DeviceKind::Gamepad &&
                std::erase_if(pads_, [&event](const Gamepad& pad) { return pad.id == event.pad; }) == 0)
                break;
            notices_.push_back({Notice::Kind::Device, event.device, 0});
            break;
        case Kind::FocusLost:
        case Kind::FocusGained: {
            const bool gained = event.kind == Kind::FocusGained;
            // Being told the same focus twice must not let go of everything or raise a second
            // notice.
            if (gained == focus_)
                break;
            focus_ = gained;
            if (!gained)
                LetGoOfEverything();
            notices_.push_back({Notice::Kind::Focus, event.device, gained});
            break;
        }
    }
}

void Devices::TakeTouch(const InputEvent& event)
{
    const bool began = event.kind == Kind::TouchBegan, moved = event.kind == Kind::TouchMoved;
    const auto touch =
        std::find_if(touches_.begin(), touches_.end(), [&event](const Touch& t) { return t.id == event.id; });
    const bool over =
        touch != touches_.end() && (touch->phase == TouchPhase::Ended || touch->phase == TouchPhase::Cancelled);
    // Once one event of a finger waits, its later ones must queue up behind it. Began, Ended and
    // Began again within one frame are thus seen as Began, Ended and Began in three frames.
    const bool waits =
        std::any_of(later_.begin(), later_.end(), [&event](const InputEvent& e) { return e.id == event.id; });

    // A quick tap begins and ends between two frames. Each has to be seen, so the second one counts in the next frame.
    // What a finger takes lies where it came down, however far it has gone by the end of a long frame.
    if (waits || (began && over) || (!began && touch != touches_.end() && touch->phase == TouchPhase::Began)) {
        later_.push_back(event);
        return;
    }
    if (began) {
        if (touch != touches_.end())  // its end was lost on the way
            touches_.erase(touch);
        touches_.push_back({event.id, event.position, {}, TouchPhase::Began});
        // The mouse's finger gives no notice here, since `TakeButton` has already given those of
        // the button.
        if (event.device == DeviceKind::Touchscreen) {
            Moved(event.device);
            notices_.push_back({Notice::Kind::Pressed, event.device, 0});
        }
        return;
    }
    if (touch == touches_.end() || over)  // came down before the focus was lost
        return;
    touch->delta += event.position - touch->position;
    touch->position = event.position;
    // An event that leaves the finger where it was keeps it `Stationary`.
    if (!moved)
        touch->phase = event.kind == Kind::TouchEnded ? TouchPhase::Ended : TouchPhase::Cancelled;
    else if (touch->phase == TouchPhase::Stationary && touch->delta != Vector2())
        touch->phase = TouchPhase::Moved;
}

void Devices::LetGoOfEverything()
{
    // Cancelled fingers stay listed for this frame, so whoever follows one learns of its end.
    // Waiting events are dropped, or they would turn up in the next frame. Buttons and keys that
    // were held count as released.
    for (Touch& touch : touches_)
        if (touch.phase != TouchPhase::Ended)
            touch.phase = TouchPhase::Cancelled;
    later_.clear();
    mouse_.LetGo();
    keys_.LetGo();
    for (Gamepad& pad : pads_) {
        pad.buttons.LetGo();
        pad.axes = {};
    }
}

// Finds the gamepad or adds it, with a notice, at its first event of any kind. The reference holds
// only until `pads_` next grows or shrinks.
Gamepad& Devices::Pad(int id)
{
    for (Gamepad& pad : pads_)
        if (pad.id == id)
            return pad;
    notices_.push_back({Notice::Kind::Device, DeviceKind::Gamepad, 1});
    pads_.emplace_back().id = id;
    return pads_.back();
}

}  // namespace engine
