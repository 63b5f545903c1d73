/*
 * Lets a gamepad play a game made for a pointer. A DigiCursorInput takes the place of the mouse
 * while the module is active, and each Process moves it, finds what lies under it and then handles
 * the carried card, confirm, cancel and steps, in that order. A card is carried without holding a
 * button: SetSelectedCard imitates the press and the start of a drag, CarryCard renews the drag
 * every frame, and DropSelectedObject ends it. Pointer record and InputManager share this state
 * and have to be changed together. Presses that come too soon after something appeared unasked are
 * treated as stray.
 */
#include "game/interface/gamepad/ControllerInputModule.h"

#include <exception>
#include <limits>
#include <utility>

#include "engine/app/Runtime.h"
#include "engine/base/Log.h"
#include "engine/interface/Selectable.h"
#include "engine/view/Camera.h"
#include "engine/view/Screen.h"
#include "foundation/input/InputExtensions.h"
#include "game/cards/Card.h"
#include "game/cards/TagHand.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/common/ScrumblePlatform.h"
#include "game/common/Settings.h"
#include "game/interface/InputManager.h"
#include "game/interface/TransitionManager.h"
#include "game/interface/gamepad/DigiCursorInput.h"
#include "game/run/Player.h"
#include "game/screens/guide/GuideManager.h"

namespace Scrumble {

namespace {

InputManager& Input()
{
    // Needs an existing InputManager. Deactivate and DropSelectedObject ask for the instance
    // themselves and also manage without one.
    return *InputManager::Instance();
}

SettingsAsset::LocalSettings* Options()
{
    SettingsAsset* settings = Settings::Instance();
    return settings ? &settings->local : nullptr;
}

engine::MoveDirection DirectionOf(Vector2 push)
{
    using engine::MoveDirection;
    // The stronger axis wins and a tie goes to the vertical one: (0.5, 0.5) is Up. A zero push
    // would be Down, so NavActions filters it out.
    if (std::abs(push.x) > std::abs(push.y))
        return push.x > 0 ? MoveDirection::Right : MoveDirection::Left;
    return push.y > 0 ? MoveDirection::Up : MoveDirection::Down;
}

}  // namespace

void ControllerInputModule::OnCreate()
{
    engine::Runtime& runtime = engine::Runtime::Current();
    digiInput_ = std::make_shared<DigiCursorInput>(runtime.devices, runtime.actions);
}

engine::PointerEvent& ControllerInputModule::Record()
{
    // Until there is a record for the mouse finger, parked_ stands in, so callers can read and
    // write without a check.
    engine::PointerEvent* record = FindPointer(engine::Devices::kMouseFinger);
    return record ? *record : parked_;
}

bool ControllerInputModule::DigiCursorMode()
{
    const SettingsAsset::LocalSettings* options = Options();
    return options && options->ControllerCursorMode;
}

void ControllerInputModule::ToggleDigiCursor()
{
    if (SettingsAsset::LocalSettings* options = Options())
        options->ControllerCursorMode = !options->ControllerCursorMode;
}

void ControllerInputModule::Activate()
{
    PointerModule::Activate();
    engine::Runtime& runtime = engine::Runtime::Current();
    // Has to be read before SetPointer, which replaces the pointer that is asked here. Zero is
    // taken as no position to start from.
    const Vector2 before = runtime.devices.Pointer().MousePosition();
    runtime.devices.SetPointer(digiInput_);
    runtime.devices.SetCursorVisible(false);
    runtime.actions.SetEnabled("gameplay", true);
    if (DigiCursorMode() && before != Vector2{})
        digiInput_->JumpTo(before);
    // From there, or at once, it goes to what has the focus.
    SceneObject* focus = Input().Focus();
    Input().MovePointerTo(focus ? focus : UIPanel::ActivePanelHoveredElement());
    GameEvents::AddListener(this, &ControllerInputModule::OnPanelChange);
}

void ControllerInputModule::Deactivate()
{
    // Comes first, so that a carried card is put back while pointer and actions are still those of
    // the gamepad.
    ClearInput();
    PointerModule::Deactivate();
    engine::Runtime& runtime = engine::Runtime::Current();
    runtime.devices.SetPointer({});
    runtime.actions.SetEnabled("gameplay", false);
    GameEvents::RemoveListener(this, &ControllerInputModule::OnPanelChange);
    if (InputManager* input = InputManager::Instance()) {
        input->SetControlScheme({});
        input->SetCursor(false);
    }
}

// --- Buttons

bool ControllerInputModule::AnyButtonDown() const
{
    // Looks at every connected pad. CarryCard uses it to learn when the button that picked up a
    // card has been let go.
    for (const engine::Gamepad& pad : engine::Runtime::Current().devices.Gamepads())
        if (pad.buttons.AnyHeld())
            return true;
    return false;
}

bool ControllerInputModule::ClickIsDown() const
{
    return digiInput_->Action("button_confirm").Held();
}

bool ControllerInputModule::AnyButtonPressed() const
{
    return digiInput_->Action("button_confirm").Pressed() && !System().strayPresses.LastWasStray();
}

bool ControllerInputModule::GetButtonDown(std::string_view buttonName) const
{
    // Names are given without their group: "button_cancel" finds "gameplay/button_cancel". An
    // unknown one counts as not pressed.
    const engine::InputAction* action = engine::Runtime::Current().actions.Find("gameplay/" + std::string(buttonName));
    return action && action->Pressed();
}

// --- The cursor

void ControllerInputModule::SetWorldPosition(Vector2 position, bool immediate)
{
    const engine::Camera* camera = Camera();
    if (!camera)
        return;
    // The cursor is being sent somewhere, so Process may look for a focus again if this leaves
    // none.
    restsOnNothing_ = false;
    const Vector2 screen = camera->WorldToScreen(Vector3(position));
    // Gliding is for the visible cursor; without cursor mode it jumps in any case.
    if (immediate || !DigiCursorMode())
        digiInput_->JumpTo(screen);
    else
        digiInput_->GlideTo(screen);
}

void ControllerInputModule::SetScreenPosition(Vector2 position)
{
    digiInput_->GlideTo(position);
}

Vector2 ControllerInputModule::MoveValue() const
{
    const Card* carried = InputManager::DragOnSelectCard();
    const bool drags = Input().Pointer().dragging;
    const engine::InputAction &stick = digiInput_->Action("stick_move"), &nav = digiInput_->Action("button_nav");
    if (InputManager::LeftStickScroll)
        return {};
    // Outside cursor mode the stick moves the cursor only while something is carried or dragged;
    // otherwise NavValue turns its push into a single step.
    if (stick.InProgress() && (DigiCursorMode() || carried || drags))
        return stick.Value();
    // With a card in hand, button_nav moves it for as long as it is held.
    return carried && nav.Held() ? nav.Value() : Vector2{};
}

/// The step of this frame.
Vector2 ControllerInputModule::NavValue() const
{
    const engine::InputAction &stick = digiInput_->Action("stick_move"), &nav = digiInput_->Action("button_nav");
    // button_nav steps whenever its action is performed, the stick only in the frame in which it
    // is pushed.
    if (nav.Performed())
        return nav.Value();
    return stick.Pressed() && !DigiCursorMode() ? stick.Value() : Vector2{};
}

// The order is part of the logic: first the cursor moves, then the raycast finds what is under it,
// and only then do the actions use that result. A card picked up in ConfirmActions is carried from
// the next frame on, but already keeps NavActions from stepping in this one.
void ControllerInputModule::Process()
{
    InputManager& input = Input();
    WatchFlea();
    digiInput_->scrollsWithLeftStick = InputManager::LeftStickScroll;
    // A card of the hand is picked up and dropped below; letting go of the button must not drop it.
    // Whoever confirms while the cursor is still on its way means what it goes to.
    const SceneObject* meant = input.HasFocus() ? input.Focus() : input.HoveredObject();
    const Card* card = meant ? meant->Get<Card>() : nullptr;
    // True for a card in hand and also for one that this press could pick up, so that Update
    // treats both alike.
    const bool carries = InputManager::DragOnSelectCard() || (card && card->canDragFromSelect);
    const bool confirms = digiInput_->Action("button_confirm").Pressed();
    if (confirms && !InputManager::DragOnSelectCard())
        digiInput_->Arrive();
    // Judged before Update and ConfirmActions, which both ask LastWasStray about this very press.
    engine::StrayPresses& strayPresses = System().strayPresses;
    if (confirms || digiInput_->Action("button_heldconfirm").Pressed())
        strayPresses.Take({});  // the cursor goes by itself to what has come
    const Vector2 move = MoveValue();
    digiInput_->Update(move, !carries && !strayPresses.LastWasStray());
    ProcessTouches();
    ProcessWheel();
    // Moved by hand, cursor and lists rest where they are let go, and what lies there has the focus.
    if ((move != Vector2{} || digiInput_->Wheel() != Vector2{}) && !InputManager::DragOnSelectCard()) {
        input.SetInputTarget(input.HoveredComponent<Tamsel::IInputTarget>());
        // Remembers that the player left the cursor on an empty spot. Otherwise the next frame
        // without movement would pull it away to the front.
        restsOnNothing_ = !input.HasFocus();
    } else if (!input.HasFocus() && !restsOnNothing_ && !Record().dragged) {
        input.FocusFront();  // what had it was played, sold or thrown away
    }

    // A target may hold the cursor. It is sent back before the raycast, so that the actions below
    // find that target.
    const auto* locked = dynamic_cast<Tamsel::IInputTargetVerification*>(input.InputTarget());
    if (locked && locked->LockCursor())
        SetWorldPosition(locked->InputTargetPosition(), false);
    input.UpdateScreenPosition();
    input.UpdateRaycast(false);
    CarryCard();
    ConfirmActions();
    CancelActions();
    NavActions();

    const SceneObject* dragged = Record().dragged.Get();
    const SettingsAsset::LocalSettings* options = Options();
    const IScrumblePlatform* platform = Instance().Platform();
    // A dragged slider has its own sensitivity, since the same stick that moves the cursor then
    // sets a value.
    if (options && platform)
        digiInput_->sensitivity =
            (dragged && dragged->Get<engine::Slider>() ? options->uiSensitivity : options->defaultSensitivity) *
            platform->CursorSensitivityModifier();
    // Outside a running game only the mode decides. Within one the cursor also hides during a
    // drag, and a transition leaves it as it is.
    if (!Instance().IsActive() || Instance().GameOver())
        input.SetCursor(DigiCursorMode());
    else if (!TransitionManager::TransitionActive())
        input.SetCursor(DigiCursorMode() && !Record().dragging);
}

// --- Cards

void ControllerInputModule::CarryCard()
{
    // Set anew each frame, so that the leash is gone as soon as the card is dropped or leaves the
    // yard.
    digiInput_->leash.reset();
    Card* card = InputManager::DragOnSelectCard();
    engine::Camera* camera = Camera();
    if (!card || !camera)
        return;
    engine::PointerEvent& record = Record();
    record.dragged = &card->Object();
    record.dragging = true;
    card->OnDrag(record);
    const Vector2 zone = camera->WorldToScreen(card->GetNearestDropZonePoint(0.9f));
    // The length grows with the screen: 110 at a height of 1080, 220 at 2160.
    if (card->visualState == EntityVisualState::Yard)  // pushed against a wall, it stays in the yard
        digiInput_->leash = {zone, 110 * engine::Screen::Size().y / 1080};
    if (snapToDropZone_) {
        // The card is drawn to its zone until no button is held any more; from then on the player
        // steers. The frame that notices this still glides once.
        snapToDropZone_ = !AnyButtonDown();
        digiInput_->GlideTo(zone);
    } else if (digiInput_->leash) {
        const Vector2 held = digiInput_->leash->Hold(digiInput_->Position());
        if (held != digiInput_->Position())
            digiInput_->GlideTo(held);
    }
}

void ControllerInputModule::ConfirmActions()
{
    const engine::InputAction &confirm = digiInput_->Action("button_confirm"),
                              &held = digiInput_->Action("button_heldconfirm");
    // Read before anything below can pick up or drop a card, so one press never does both.
    const bool carries = InputManager::DragOnSelectCard();
    if (System().strayPresses.LastWasStray())
        return;
    // With nothing under the cursor, a press in a running game leads back to the hand.
    if ((confirm.Pressed() || held.Pressed()) && Instance().IsActive() && !Instance().IsPaused() && !carries &&
        !Input().HoveredObject()) {
        Input().FocusHand();
    } else if (held.InProgress()) {
        // While button_heldconfirm is in progress it goes before button_confirm, so a press
        // reported by both is handled once. The first frame acts as a normal confirm, the
        // performed hold follows later.
        if (held.Pressed())
            ProcessHoveredConfirm();
        else if (held.Performed())
            Input().ProcessHeldConfirm();
    } else if (held.Released() && carries) {
        // Whoever keeps the button down while carrying drops the card by letting go.
        DropSelectedObject(false);
    } else if (confirm.Pressed()) {
        carries ? DropSelectedObject(false) : ProcessHoveredConfirm();
    }
}

void ControllerInputModule::ProcessHoveredConfirm()
{
    if (Card* card = Input().HoveredComponent<Card>()) {
        // A card that can't be picked up swallows the press; it isn't passed on to ProcessConfirm.
        if (card->canDragFromSelect)
            SetSelectedCard(card);
    } else {
        Input().ProcessConfirm();
    }
}

void ControllerInputModule::SetSelectedCard(Card* card)
{
    if (!card)
        return;
    // Confirming on the card in hand puts it down.
    if (InputManager::DragOnSelectCard() == card) {
        DropSelectedObject(false);
        return;
    }
    engine::PointerEvent& record = Record();
    // Filled in before the handlers run, as they are given this record. Whether the card accepted
    // shows only afterwards, in DraggingCard; if it refused, the record is cleared again.
    record.dragged = record.pressed = &card->Object();
    record.dragging = true;
    card->OnPointerDown(record);
    card->OnBeginDrag(record);
    if (InputManager::DraggingCard() != card) {
        record.dragged = record.pressed = nullptr;  // it can't be taken now
        record.dragging = false;
        return;
    }
    InputManager::SetDragOnSelectCard(card);
    Input().SetInputTarget(card);
    const SettingsAsset::LocalSettings* options = Options();
    const Player* player = Instance().Player();
    // Who only wants to hang a tag elsewhere doesn't sell it.
    const bool isTag = player && player->tagHolder && player->tagHolder->InHand(card);
    snapToDropZone_ = options && options->digiCursorMovePlayerCardToDropZone && !isTag;
}

// With reset the card goes back to where it came from; without, it is let go where it is, and that
// may play it.
void ControllerInputModule::DropSelectedObject(bool reset)
{
    engine::PointerEvent& record = Record();
    // Held as a Ref because OnPointerUp and OnEndDrag may destroy the card, which is why it is
    // tested again after each.
    const Ref<Card> card = InputManager::DragOnSelectCard();
    try {
        if (card) {
            // Cleared before the handlers are called, so that they no longer find the card in
            // hand.
            InputManager::SetDragOnSelectCard(nullptr);
            if (reset) {
                card->ResetState();
            } else {
                // The card is told of the release with dragging still set but nothing dragged;
                // both are cleared at the end.
                record.dragged = nullptr;
                record.dragging = true;
                card->OnPointerUp(record);
                if (card)
                    card->OnEndDrag(record);
                if (card)
                    SetWorldPosition(card->Object().Position().XY(), false);
            }
        } else if (record.dragged) {
            SetWorldPosition(record.dragged->Position().XY(), false);
        }
    } catch (const std::exception& error) {
        // Caught here so that the clean-up below runs in any case and no half-finished drag
        // remains.
        Log::Exception(error, "ControllerInputModule.DropSelectedObject");
    }
    // A card that was dropped normally has already had its release above, so only the other cases
    // need one.
    if (!card || reset)
        if (InputManager* input = InputManager::Instance())
            input->SendUpAndClear();
    snapToDropZone_ = false;
    record.dragging = false;
    record.pressed = record.dragged = record.clicked = nullptr;
}

void ControllerInputModule::OnFocus(bool focused)
{
    // When the application loses the focus the card is dropped where it is, not put back.
    if (!focused && InputManager::DragOnSelectCard())
        DropSelectedObject(false);
}

void ControllerInputModule::ClearInput()
{
    Record().dragging = false;
    DropSelectedObject(true);
    ClearSelection();
}

void ControllerInputModule::OnPanelChange(UIPanel::PanelChanged& change)
{
    if (change.opened && InputManager::DragOnSelectCard())
        DropSelectedObject(true);  // it was meant for what lies behind
    // While the flea speaks, presses are for it; what lies behind waits until it has done.
    if (change.opened && !GuideManager::ActiveGuideEvent())
        ExpectStrayPresses();
}

/// By what has come to the front without being asked for.
void ControllerInputModule::ExpectStrayPresses()
{
    constexpr double kReaction = 0.8;  // a bit more than it takes to pick up and drop the next card
    const UIPanel* panel = UIPanel::ActivePanel();
    // A speaking flea goes before the panel, which gets its own, longer settings only when she is
    // silent. With neither, nothing is expected.
    if (GuideManager::ActiveGuideEvent())
        System().strayPresses.Expect({.reaction = kReaction});
    else if (panel && panel->ComesUnasked())
        System().strayPresses.Expect({.rhythm = 1.2, .reaction = kReaction, .longest = 3});
}

/// The flea speaks up, and leaves the screen to what it spoke of.
void ControllerInputModule::WatchFlea()
{
    const bool speaks = GuideManager::ActiveGuideEvent();
    // Acts only in the frame in which she starts or stops. On stopping, a panel that came unasked
    // in the meantime gets its turn in ExpectStrayPresses.
    if (speaks == std::exchange(fleaSpeaks_, speaks))
        return;
    ExpectStrayPresses();
    if (!speaks && Instance().IsActive())
        Input().FocusFront();
}

// --- Back and steps

void ControllerInputModule::CancelActions()
{
    const SceneObject* dragged = Record().dragged.Get();
    const auto* control = dragged ? dragged->Get<engine::Selectable>() : nullptr;
    // A control that was switched off during the drag is let go at once, without any press.
    if (control && !control->IsInteractable()) {
        DropSelectedObject(true);
        return;
    }
    // Back is ignored while a confirm is held or the flea speaks.
    if (!digiInput_->Action("button_cancel").Pressed() || digiInput_->Action("button_heldconfirm").InProgress() ||
        GuideManager::ActiveGuideEvent())
        return;
    // One press undoes one thing: first the drag, then the panel, and only if there was none to
    // leave does the focus go to the hand.
    if (dragged)
        DropSelectedObject(true);
    else if (!Input().LeavePanel() && Instance().IsActive())
        Input().FocusHand();
}

void ControllerInputModule::NavActions()
{
    // During a drag the same inputs move what is held, so they must not move the focus too.
    if (Record().dragged)
        return;
    if (const Vector2 push = NavValue(); push != Vector2{})
        Step(push);
    if (const engine::InputAction& scroll = digiInput_->Action("stick_scroll"); scroll.Pressed())
        Input().ProcessScroll(scroll.Value());
}

void ControllerInputModule::Step(Vector2 push)
{
    System().strayPresses.Forgive();
    const engine::MoveDirection direction = DirectionOf(push);
    const SceneObject* focus = Input().Focus();
    const auto* from = focus ? focus->GetInParents<engine::Selectable>() : nullptr;
    // The control itself is asked first and may name where to go. Only if it names nothing do its
    // neighbours count, or, without a focused control, the nearest one from the cursor in the
    // direction of the push.
    auto* will = from ? from->Object().Get<engine::IMove>() : nullptr;
    SceneObject* next = will ? will->OnMove(direction) : nullptr;
    if (!next) {
        constexpr float kAside = 60, kAnywhere = std::numeric_limits<float>::infinity();
        const auto* neighbour = from ? from->FindNeighbour(direction)
                                     : Tamsel::InputExtensions::FindClosestSelectable(Input().ScreenPosition(), push,
                                                                                      *Camera(), kAside, kAnywhere);
        // At the edge, with nothing further that way, the focus stays where it is.
        if (!neighbour)
            return;
        next = &neighbour->Object();
    }
    Input().MovePointerTo(next);
}

}  // namespace Scrumble
