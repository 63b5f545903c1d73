/*
 * Turns the touches on the screen into one pointer and drives the input manager with it. Each
 * frame Process runs the inherited handling of touches and wheel, chooses the touch that points,
 * and then passes on position, raycast, confirm, scroll and back in that order. The choice is
 * remembered in finger_, which Record uses to find the pointer's data and PointingTouch uses to
 * stay with the same finger.
 */
#include "game/interface/TouchInputModule.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "engine/app/Runtime.h"
#include "engine/view/Screen.h"
#include "game/cards/Card.h"
#include "game/interface/InputManager.h"
#include "game/interface/ScrumbleCamera.h"

namespace Scrumble {

namespace {
std::span<const engine::Touch> Touches()
{
    return engine::Runtime::Current().devices.Pointer().Touches();
}
bool HasBegun(const engine::Touch& touch)
{
    return touch.phase == engine::TouchPhase::Began;
}
}  // namespace

// As long as the finger has no record, parked_ takes its place, so callers get a usable reference
// at any time. The answer changes with finger_, so a reference taken before a change of finger
// belongs to the old one.
engine::PointerEvent& TouchInputModule::Record()
{
    engine::PointerEvent* record = FindPointer(finger_);
    return record ? *record : parked_;
}

/// The first one, and no other beside it. But a thumb may rest on the edge of the screen, or on a card: who holds a
/// card comes before it, then who else drags. When that one lifts, nobody points: the thumb still rests.
const engine::Touch* TouchInputModule::PointingTouch() const
{
    const Card* held = InputManager::DraggingCard();
    const auto rank = [this, held](const engine::Touch& touch) {
        const engine::PointerEvent* record = FindPointer(touch.id);
        if (record && held && record->dragged == &held->Object())
            return 4;
        if (record && record->dragged && record->dragging)
            return 3;
        const bool isDown = touch.phase != engine::TouchPhase::Ended && touch.phase != engine::TouchPhase::Cancelled;
        if (touch.id == finger_ && isDown)
            return 2;
        // A pointing finger that has just lifted still ranks 1, so its end is seen. Another finger
        // that merely rests gets 0 and can't take over.
        return touch.id == finger_ || HasBegun(touch) ? 1 : 0;
    };
    // max_element returns the first of equals, so in reverse the later touch wins a tie. If finger
    // 1 lifts in the frame in which finger 2 begins, both rank 1 and finger 2 becomes the pointer.
    const auto latestFirst = Touches() | std::views::reverse;
    const auto first = std::ranges::max_element(latestFirst, {}, rank);
    return first == latestFirst.end() || rank(*first) == 0 ? nullptr : &*first;
}

bool TouchInputModule::AnyButtonDown() const
{
    return PointingTouch() != nullptr;
}

bool TouchInputModule::AnyButtonPressed() const
{
    return std::ranges::any_of(Touches(), HasBegun) && !System().strayPresses.LastWasStray();
}

void TouchInputModule::Process()
{
    ProcessTouches();
    ProcessWheel();

    bool pressed = false;
    if (const engine::Touch* touch = PointingTouch()) {
        // finger_ has to change before Record is used further down, or that would find the data of
        // the previous finger.
        const bool isOther = std::exchange(finger_, touch->id) != touch->id;
        pressed = HasBegun(*touch) && AnyButtonPressed();
        const engine::Camera* view = Camera();
        ScrumbleCamera* camera = view ? view->Object().Get<ScrumbleCamera>() : nullptr;
        // Without this the jump from one finger to the next would count as part of the swipe and
        // distort the speed of a throw.
        if (camera && (pressed || isOther))
            camera->ClearMouseTracking();
    } else {
        // Nothing may stay hovered below a finger that is gone.
        Record().position = -engine::Screen::Size();
    }

    InputManager* input = InputManager::Instance();
    if (!input)
        return;
    // A touch can land anywhere without travelling there, so position and raycast are brought up
    // to date before the press is confirmed.
    input->UpdateScreenPosition();
    input->UpdateRaycast(false);
    if (pressed) {
        input->ProcessConfirm();
        // What is pressed or dragged keeps the finger, whether or not it cares for hovering: a list for instance.
        const engine::PointerEvent& record = Record();
        if (!record.pressed && !record.dragged &&
            !engine::EventSystem::FindHandler<engine::IPointerEnter>(record.entered.Get()))
            input->ClearSelection();
    }
    engine::Devices& devices = engine::Runtime::Current().devices;
    devices.SetCursorVisible(true);
    input->SetCursor(false);
    // The length is squared, so turns shorter than 0.00001 are ignored.
    if (const Vector2 turned = devices.Pointer().Wheel(); turned.LengthSquared() >= 1e-10f)
        input->ProcessScroll(turned);
    if (devices.Pressed(engine::Key::Escape))
        input->ProcessBack(true);
}

void TouchInputModule::Activate()
{
    PointerModule::Activate();
    engine::Runtime& runtime = engine::Runtime::Current();
    runtime.devices.SetCursorVisible(true);
    if (InputManager* input = InputManager::Instance())
        input->SetCursor(false);
    Record().entered = Record().clicked = nullptr;
    runtime.actions.SetEnabled("gameplay", true);
}

void TouchInputModule::Deactivate()
{
    // A drag in progress is ended first, while the record still tells what was held.
    ClearInput();
    PointerModule::Deactivate();
    engine::Runtime& runtime = engine::Runtime::Current();
    runtime.devices.SetCursorVisible(true);
    runtime.actions.SetEnabled("gameplay", false);
}

void TouchInputModule::ClearInput()
{
    Record().dragging = false;
    DropSelectedObject();
    ClearSelection();
}

void TouchInputModule::DropSelectedObject()
{
    engine::PointerEvent& record = Record();
    // Both are copied because the handlers get the record and may change it. An object that is
    // dragged gets the end of the drag and the release; one that is only pressed gets just the
    // release.
    const Ref<SceneObject> dragged = record.dragged;
    const Ref<SceneObject> holder = dragged ? dragged : record.pressed;
    engine::EventSystem::Send(dragged.Get(), &engine::IEndDrag::OnEndDrag, record);
    engine::EventSystem::Send(holder.Get(), &engine::IPointerUp::OnPointerUp, record);
    // Cleared after the sending, so that the handlers can still read what was held.
    record.pressed = record.dragged = record.clicked = nullptr;
}

}  // namespace Scrumble
