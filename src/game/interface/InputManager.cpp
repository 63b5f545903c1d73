/*
 * Turns what the active input scheme reports into hover, drag, selection and focus for the rest of
 * the game. Initialise finds the schemes and starts with touch; a change of device swaps them
 * through SetInputScheme. UpdateScreenPosition marks the last hit test as stale and UpdateRaycast
 * renews it, from which the yard hover, the drop zone and the look of the cursor follow. Questions
 * about the pointer read one record, the scheme's own or a spare one. Hovered and dragged things
 * live in static events, beside a static carried card and drop zone, until ResetStatics.
 */
#include "game/interface/InputManager.h"

#include <algorithm>

#include "engine/app/Runtime.h"
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/EventSystem.h"
#include "engine/interface/ScrollView.h"
#include "engine/interface/Selectable.h"
#include "engine/objects/RectTransform.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/view/Camera.h"
#include "game/cards/Card.h"
#include "game/cards/CardDropZone.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/interface/MouseKeyboardInput.h"
#include "game/interface/TransitionManager.h"
#include "game/interface/UITooltipCanvas.h"
#include "game/run/Player.h"
#include "game/run/SceneUtility.h"
#include "game/screens/guide/GuideManager.h"
#include "game/shops/Shop.h"
#include "game/yard/YardEntity.h"

namespace Scrumble {

namespace {
Ref<InputManager> instance;
Ref<Card> carriedCard;
Ref<CardDropZone> dropZone;

/// Something happens in the yard, and nothing lies over it.
bool IsPlaying()
{
    // Out here Instance() is the one of the namespace. In the methods below InputManager::Instance
    // hides it, which is why they write Scrumble::Instance().
    const Player* player = Instance().Player();
    return player && player->IsActive();
}
}  // namespace

InputManager* InputManager::Instance()
{
    return instance.Get();
}

// The events are static and outlive a manager, so their listeners must be dropped here. The active
// targets are forgotten without an exit being told.
void InputManager::ResetStatics()
{
    instance = nullptr;
    carriedCard = nullptr;
    dropZone = nullptr;
    LeftStickScroll = false;
    onCardHover.RemoveAllListeners();
    onCardDrag.RemoveAllListeners();
    onUIElementHover.RemoveAllListeners();
    onYardEntityHover.RemoveAllListeners();
    onInputCleared.Clear();
    onInputSchemeChanged.Clear();
}

void InputManager::OnCreate()
{
    instance = this;
    // Takes over where the picture stands, so the stored position is right before the first move.
    if (cursorImage)
        cursorPosition_ = CursorTransform()->AnchoredPosition();
}

// Schemes set beforehand are kept; the others are searched for below the object, disabled ones
// included. All are disabled before one is chosen, so that no two run at once. Without a touch
// scheme none is active, and the questions about keys and buttons answer false.
void InputManager::Initialise()
{
    if (!touchInputInstance)
        touchInputInstance = Object().GetInChildren<TouchInputModule>(true);
    if (!mouseKeyboardInputInstance)
        mouseKeyboardInputInstance = Object().GetInChildren<MouseKeyboardInput>(true);
    if (!controllerInputInstance)
        controllerInputInstance = Object().GetInChildren<Tamsel::IInputControllerScheme>(true);
    if (touchInputInstance)
        touchInputInstance->DisableScheme();
    if (mouseKeyboardInputInstance)
        mouseKeyboardInputInstance->DisableScheme();
    if (controllerInputInstance)
        controllerInputInstance->DisableScheme();

    engine::Devices& devices = engine::Runtime::Current().devices;
    Listen(devices.onDeviceChanged, &InputManager::OnDeviceChange);
    Listen(devices.onControlMoved, &InputManager::OnControlMoved);
    SetInputScheme(touchInputInstance.Get());
    GameEvents::AddListener(this, &InputManager::OnPanelChange);
    Listen(GameEvents::ActiveShop, &InputManager::OnShopChange);
    // A new match forgets who listened to the old one.
    Keep(GameEvents::AddListener<SceneUtility::LoadEvent>([this](SceneUtility::LoadEvent& event) {
        if (event.State == SceneUtility::LoadState::Ready) {
            // Taken off first, so that a listener that is still there isn't called twice for one
            // change.
            Unlisten(GameEvents::ActiveShop, &InputManager::OnShopChange);
            Listen(GameEvents::ActiveShop, &InputManager::OnShopChange);
        }
        return ListenerResponse::Continue;
    }));
}

// The release of a finger may not arrive while the program is in the background, so press and drag
// are ended here.
void InputManager::OnFocus(bool focused)
{
    if (!focused)
        SendUpAndClear();
}

// -- schemes

void InputManager::SetInputScheme(Tamsel::IInputScheme* scheme)
{
    // Null leaves the current scheme running, and choosing the same one again neither restarts it
    // nor tells anybody.
    if (!scheme || scheme_ == scheme)
        return;
    if (scheme_)
        scheme_->DisableScheme();
    // While this runs scheme_ is still the old one; the listeners told below already find the new
    // one.
    scheme->EnableScheme();
    scheme_ = scheme;
    onInputSchemeChanged(scheme);
}

bool InputManager::IsControllerScheme() const
{
    return dynamic_cast<Tamsel::IInputControllerScheme*>(CurrentScheme()) != nullptr;
}

void InputManager::OnDeviceChange(engine::DeviceKind device, bool)
{
    device_ = device;
    // Every kind of device but the gamepad is served by the touch scheme.
    if (device == engine::DeviceKind::Gamepad)
        SetInputScheme(controllerInputInstance.Get());
    else
        SetInputScheme(touchInputInstance.Get());
}

void InputManager::OnControlMoved(engine::DeviceKind device)
{
    // Moves of the device already in use end here, so the scheme is only looked at when the kind
    // changes.
    if (device_ == device)
        return;
    // Who turns to the keyboard to write goes on writing where he was.
    const bool writes = engine::Runtime::Current().devices.WantsTextInput();
    // Remembered before the switch, which may take the selection away, and set again after it.
    const Ref<SceneObject> letter = writes ? SelectedObject() : nullptr;
    OnDeviceChange(device, true);
    if (letter)
        engine::EventSystem::Current()->SetSelected(letter.Get());
}

engine::InputActions& InputManager::InputActions() const
{
    return engine::Runtime::Current().actions;
}

void InputManager::SetControlScheme(const std::vector<std::string>& ids)
{
    InputActions().SetSchemes(ids);
}

// -- the pointer

engine::PointerEvent& InputManager::Pointer() const
{
    // The spare record stands in when there is no scheme or it has no record, so callers get a
    // reference in any case.
    engine::PointerEvent* record = scheme_ ? scheme_->PointerData() : nullptr;
    return record ? *record : pointer_;
}

Vector2 InputManager::ScreenPosition() const
{
    return Pointer().position;
}

engine::Camera* InputManager::InputCamera() const
{
    // The camera of the canvas goes first, then the main one; with neither the result is null.
    return canvas && canvas->camera ? canvas->camera.Get() : engine::Camera::Main();
}

std::optional<Vector3> InputManager::WorldRay() const
{
    const engine::Camera* camera = InputCamera();
    if (!camera)
        return {};
    // Without a camera the result is empty, whereas WorldPosition gives zero, which can't be told
    // from a real place at the origin.
    return camera->ScreenToWorld(ScreenPosition());
}

Vector2 InputManager::WorldPosition() const
{
    return WorldPosition(Pointer());
}

Vector2 InputManager::WorldPosition(const engine::PointerEvent& finger) const
{
    const engine::Camera* camera = InputCamera();
    return camera ? camera->ScreenToWorld(finger.position).XY() : Vector2();
}

Vector2 InputManager::Delta() const
{
    return Pointer().delta;
}

SceneObject* InputManager::HoveredObject() const
{
    // Gives the object that handles the pointer entering, which need not be the very one
    // PointerEnter names.
    return engine::EventSystem::FindHandler<engine::IPointerEnter>(PointerEnter());
}

bool InputManager::HoveredScroll() const
{
    return engine::EventSystem::FindHandler<engine::IScroll>(HoveredObject()) != nullptr;
}

SceneObject* InputManager::SelectedObject() const
{
    const engine::EventSystem* system = engine::EventSystem::Current();
    return system ? system->Selected() : nullptr;
}

SceneObject* InputManager::PointerPress() const
{
    return Pointer().pressed.Get();
}

SceneObject* InputManager::PointerEnter() const
{
    return Pointer().entered.Get();
}

SceneObject* InputManager::DraggedObject() const
{
    return Pointer().dragged.Get();
}

bool InputManager::DragThresholdReached() const
{
    const engine::PointerEvent& pointer = Pointer();
    const engine::EventSystem* system = engine::EventSystem::Current();
    // Without a threshold or an event system a drag counts at once. Pressed at (100, 100) and now
    // at (103, 104) the distance is 5: enough for a threshold of 5, not for one of 6.
    return !pointer.useDragThreshold || !system ||
           Distance(pointer.pressPosition, pointer.position) >= system->DragThresholdInPixels(pointer.id);
}

bool InputManager::AnyKeyDown() const
{
    return scheme_ && scheme_->AnyButtonDown();
}

bool InputManager::AnyKeyPressed() const
{
    return scheme_ && scheme_->AnyButtonPressed();
}

bool InputManager::GetButtonDown(std::string_view buttonName) const
{
    return scheme_ && scheme_->GetButtonDown(buttonName);
}

// -- what lies below it

SceneObject* InputManager::FirstPointerRaycastHit() const
{
    return pointerHits_.empty() ? nullptr : pointerHits_.front().object.Get();
}

void InputManager::UpdateRaycast(bool force)
{
    // One test serves until UpdateScreenPosition resets the flag; force is for callers that need
    // the place of this very moment.
    if (raycastThisFrame_ && !force)
        return;
    raycastThisFrame_ = true;
    pointerHits_.clear();
    if (engine::EventSystem* system = engine::EventSystem::Current())
        pointerHits_ = system->HitTest(ScreenPosition());
    // Without a camera the last hit in the world stays as it was.
    if (const std::optional<Vector3> place = WorldRay()) {
        const engine::Physics::Hit hit = engine::Physics::Raycast(place->XY(), {});
        worldHit_ = hit ? &hit.collider->BodyObject() : nullptr;
    }
    // This and the drop zone read the hits gathered above, so they come after both tests.
    UpdateYardHover();
    UpdateDropZoneUnderMouse();
    if (PointerDebug) {
        std::string names;
        for (const engine::InterfaceHit& hit : pointerHits_)
            if (hit.object)
                names += (names.empty() ? "" : ", ") + hit.object->Name();
        Log::Info("InputManager Raycasts - UI: " + names +
                  "    World: " + (worldHit_ ? worldHit_->Name() : std::string()));
    }
    UpdateCursorLook();
}

void InputManager::UpdateYardHover()
{
    // During a pause or with a card in hand the hover is frozen: the last entity stays active and
    // no exit is told.
    if (Scrumble::Instance().IsPaused() || DraggingCard() || DragOnSelectCard())
        return;
    // Staying on the same entity tells nothing, as Enter ignores the active one. Going straight to
    // another tells only its entry.
    if (YardEntity* entity = worldHit_ ? worldHit_->Get<YardEntity>() : nullptr)
        onYardEntityHover.Enter(entity);
    else
        onYardEntityHover.Exit();
}

void InputManager::UpdateDropZoneUnderMouse()
{
    Card* card = DraggingCard();
    // A zone counts only while a card is dragged, so none is left over for the next one.
    if (!card) {
        dropZone = nullptr;
        return;
    }
    CardDropZone* below = nullptr;
    // The first hit that has a drop zone wins; those after it are passed over.
    for (const engine::InterfaceHit& hit : pointerHits_)
        if (!below && hit.object)
            below = hit.object->Get<CardDropZone>();
    // The card is told when the zone changes, not on each test; leaving the last zone counts as a
    // change as well.
    if (dropZone == below)
        return;
    // Set before the card snaps, so that DropZone() already answers with the new one, or with
    // null.
    dropZone = below;
    card->SnapToDropZone();
}

Card* InputManager::DraggingCard()
{
    return onCardDrag.ActiveTarget.Get();
}

Card* InputManager::DragOnSelectCard()
{
    return carriedCard.Get();
}

void InputManager::SetDragOnSelectCard(Card* card)
{
    carriedCard = card;
}

CardDropZone* InputManager::DropZone()
{
    return dropZone.Get();
}

void InputManager::SetDropZone(CardDropZone* zone)
{
    dropZone = zone;
}

// -- the picture of the cursor

engine::RectTransform* InputManager::CanvasTransform() const
{
    return canvas ? canvas->Object().Rect() : nullptr;
}

engine::RectTransform* InputManager::CursorTransform() const
{
    return cursorImage ? cursorImage->Object().Rect() : nullptr;
}

Vector2 InputManager::ClampToCanvas(Vector2 position) const
{
    const engine::RectTransform* area = CanvasTransform();
    if (!area)
        return position;
    const Rect rect = area->LocalRect();
    // On a canvas from -960 to 960 an x of 1000 becomes 960.
    return {std::clamp(position.x, rect.XMin(), rect.XMax()), std::clamp(position.y, rect.YMin(), rect.YMax())};
}

void InputManager::SetCursorPosition(Vector2 position)
{
    // Stored without the offsets, which are added afresh to the picture each time and so can't
    // pile up. They come after the clamping and may carry the picture past the edge.
    cursorPosition_ = ClampToCanvas(position);
    if (engine::RectTransform* cursor = CursorTransform())
        cursor->SetAnchoredPosition(cursorPosition_ + cursorOffset + cursorAdditionalOffset_);
}

void InputManager::SetCursor(bool active)
{
    if (cursorImage)
        cursorImage->SetEnabled(active);
}

void InputManager::SetCursor()
{
    // Switches the picture to the opposite of what it is now.
    if (cursorImage)
        SetCursor(!cursorImage->IsEnabled());
}

void InputManager::UpdateCursorLook()
{
    if (!scheme_ || !cursorImage || !cursorImage->IsEnabled())
        return;
    // A press goes before hovering, as both can be true at once. The offset chosen here shows with
    // the next SetCursorPosition.
    if (scheme_->ClickIsDown()) {
        cursorImage->color = cursorPressColour;
        cursorAdditionalOffset_ = {0, cursorPressYOffset};
    } else if (InputTarget()) {
        cursorImage->color = cursorHoverColour;
        cursorAdditionalOffset_ = {0, cursorHoverYOffset};
    } else {
        cursorImage->color = cursorIdleColour;
        cursorAdditionalOffset_ = {};
    }
}

// -- what the active scheme calls

void InputManager::UpdateScreenPosition()
{
    // The pointer may have moved, so the next UpdateRaycast has to test again even without force.
    raycastThisFrame_ = false;
    const std::optional<Vector3> place = WorldRay();
    // From the screen into the world and from there into the canvas; without a camera or canvas
    // the cursor goes to zero.
    SetCursorPosition(place && canvas ? canvas->Object().ToLocal(*place).XY() : Vector2());
}

void InputManager::ProcessConfirm()
{
    if (TransitionManager::TransitionActive() || !IsPlaying() || Scrumble::Instance().IsPaused())
        return;
    // Forced, because the hover may still belong to the place before the finger came down.
    UpdateRaycast(true);
    if (!onYardEntityHover.ActiveTarget)
        return;
    InputEvents::OnYardEntitySelect event;
    event.entity = onYardEntityHover.ActiveTarget;
    GameEvents::Post(event);
}

void InputManager::ProcessHeldConfirm()
{
    // Tests again while the finger is held, so that hover and drop zone keep up with it.
    if (!TransitionManager::TransitionActive() && IsPlaying() && !Scrumble::Instance().IsPaused())
        UpdateRaycast(true);
}

void InputManager::ProcessScroll(Vector2 delta)
{
    InputEvents::OnGlobalScroll event;
    event.scrollDelta = delta;
    GameEvents::Post(event);
}

bool InputManager::LeavePanel()
{
    const bool isStray = engine::EventSystem::Current()->strayPresses.Take({});
    const UIPanel* panel = UIPanel::ActivePanel();
    // A stray press with a panel in front that comes unasked counts as dealt with: the panel stays
    // open, and ProcessBack opens no settings. In the other cases the active panel is asked to
    // leave.
    return (isStray && panel && panel->ComesUnasked()) || UIPanel::ExitActivePanel();
}

void InputManager::ProcessBack(bool openSettings)
{
    if (TransitionManager::TransitionActive() || !IsPlaying() || GuideManager::ActiveGuideEvent())
        return;
    // LeavePanel stands first, so a panel is left even when openSettings is false. The settings
    // open only if there was nothing to leave and their panel exists.
    if (!LeavePanel() && openSettings && engine::Assets::Exists("uipanel/settingspanel"))
        UIPanel::ShowPanel<UIPanel>("settingspanel");
}

// -- focus

SceneObject* InputManager::Focus() const
{
    // An inactive focus is not forgotten, only passed over for what the pointer is on.
    return focus_ && focus_->IsActive() ? focus_.Get() : PointerEnter();
}

static bool TakesPointer(const SceneObject& target)
{
    auto* verification = target.Get<Tamsel::IInputTargetVerification>();
    // A target without a verification takes the pointer; one that has it decides for itself.
    return !verification || verification->VerifyMove();
}

bool InputManager::HasFocus() const
{
    return focus_ && focus_->IsActive() && engine::CanvasGroup::IsInteractable(*focus_) && TakesPointer(*focus_);
}

Tamsel::IInputTarget* InputManager::InputTarget() const
{
    return focus_ ? focus_->Get<Tamsel::IInputTarget>() : nullptr;
}

void InputManager::SetInputTarget(Tamsel::IInputTarget* target)
{
    const auto* component = dynamic_cast<const Component*>(target);
    // Null, or a target that is not a component, clears the focus.
    focus_ = component ? &component->Object() : nullptr;
}

bool InputManager::MovePointerTo(SceneObject* target)
{
    if (!target || !TakesPointer(*target))
        return false;
    // Another selected object is let go of, while the target itself may stay selected.
    if (engine::EventSystem* system = engine::EventSystem::Current(); system && system->Selected() != target)
        system->SetSelected(nullptr);
    // Comes before the position is read below, since scrolling moves the target. Only a controller
    // needs it.
    if (auto* list = target->GetInParents<engine::ScrollView>(); list && IsControllerScheme())
        list->Reveal(*target);
    // Has to be set before InputTarget() is asked, which looks at the focus.
    focus_ = target;
    const Tamsel::IInputTarget* inputTarget = InputTarget();
    const auto* slider = target->Get<engine::Slider>();
    const SceneObject* handle = slider ? slider->handlePart.Get() : nullptr;  // pressed anywhere else, it would jump
    if (scheme_)
        scheme_->SetWorldPosition(
            inputTarget ? inputTarget->InputTargetPosition() : (handle ? handle : target)->Position().XY(), false);
    return true;
}

bool InputManager::MovePointerTo(Component* target)
{
    // A component that is an input target chooses itself where the pointer goes; for others it is
    // their object.
    if (auto* inputTarget = dynamic_cast<Tamsel::IInputTarget*>(target))
        return inputTarget->SetAsInputTarget();
    return MovePointerTo(target ? &target->Object() : nullptr);
}

void InputManager::FocusFront()
{
    // The panel in front goes first, then an open shop, and the hand when there is neither.
    if (UIPanel* panel = UIPanel::ActivePanel())
        panel->SetAsInputTarget();
    else if (Shop* shop = GameEvents::ActiveShop.Current().Get())
        shop->SetAsInputTarget();
    else
        FocusHand();
}

/// One that opens comes before the panel in front.
void InputManager::OnShopChange()
{
    Shop* shop = GameEvents::ActiveShop.Current().Get();
    // If the shop has closed or doesn't take the focus, it goes to whatever is in front.
    if (!shop || !shop->SetAsInputTarget())
        FocusFront();
}

void InputManager::FocusHand()
{
    const Player* player = Scrumble::Instance().Player();
    if (player && player->cardHolder)
        player->cardHolder->SetAsInputTarget();
}

void InputManager::ClearSelection()
{
    if (scheme_)
        scheme_->ClearInput();
    if (UITooltipCanvas* tooltips = Scrumble::Instance().Tooltips.Get())
        tooltips->Clear();
    onUIElementHover.Exit();
    onCardHover.Exit();
    onYardEntityHover.Exit();
    // Told after the three hover exits but before focus and selection are cleared, so listeners
    // can still read those two. The dragged card is not let go of here.
    onInputCleared();
    SetInputTarget(nullptr);
    if (engine::EventSystem* system = engine::EventSystem::Current())
        system->SetSelected(nullptr);
}

void InputManager::SendUpAndClear()
{
    engine::PointerEvent& pointer = Pointer();
    engine::EventSystem::Send(pointer.pressed.Get(), &engine::IPointerUp::OnPointerUp, pointer);
    engine::EventSystem::Send(pointer.entered.Get(), &engine::IPointerExit::OnPointerExit, pointer);
    // Read after the up and the exit, so a drag that their handlers have already ended isn't ended
    // again; held apart from the record, which the handler may change.
    const Ref<SceneObject> dragged = pointer.dragged;
    engine::EventSystem::Send(dragged.Get(), &engine::IEndDrag::OnEndDrag, pointer);
    // The finger is let go of by the system too, and nothing may be dropped twice.
    pointer.pressed = pointer.rawPressed = pointer.dragged = nullptr;
    pointer.dragging = false;
}

}  // namespace Scrumble
