// What happens to a card that is pointed at, pressed, dragged and let go.

#include <algorithm>

#include "audio/AudioPlayHelper.h"
#include "engine/base/Time.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/SceneObject.h"
#include "foundation/reporting/ReportingExtensions.h"
#include "game/cards/Card.h"
#include "game/cards/CardDropZone.h"
#include "game/cards/CardVisual.h"
#include "game/cards/HorizontalCardHolder.h"
#include "game/common/GameEvents.h"
#include "game/effects/ScrumbleHaptics.h"
#include "game/interface/InputManager.h"

namespace Scrumble {

using engine::MouseButton;
using engine::PointerEvent;
using engine::Time;
using Sonwick::AudioPlayHelper;
using Tamsel::Attempt;

namespace {

bool IsLeft(const PointerEvent& event)
{
    return event.button == MouseButton::Left;
}

bool Contains(std::string_view text, std::string_view part)
{
    return text.find(part) != std::string_view::npos;
}

}  // namespace

engine::RectTransform* Card::UITransform() const
{
    return cardVisual ? cardVisual->UITransform() : Object().Rect();
}

Vector2 Card::InputTargetPosition() const
{
    return (cardVisual ? cardVisual->GetSelectionPosition() : Object().Position()).XY();
}

bool Card::SetAsInputTarget()
{
    InputManager* input = InputManager::Instance();
    return input && input->MovePointerTo(&Object());
}

bool Card::LockCursor() const
{
    return visualState == EntityVisualState::Card && !IsDragging();
}

void Card::OnSelect(PointerEvent* event)
{
    if ((event && !IsLeft(*event)) || !TakesInput() || IsDragging())
        return;
    SetInteractionState(UIElementState::Press);
}

void Card::OnDeselect(PointerEvent* event)
{
    if ((event && !IsLeft(*event)) || !IsThere() || IsDragging())
        return;
    // The cursor of a gamepad is still over it.
    const bool isHovered = InputManager::onCardHover.ActiveTarget == this;
    SetInteractionState(isHovered ? UIElementState::Hover : UIElementState::None);
}

void Card::OnPointerEnter(PointerEvent& event)
{
    if (!event.clickPossible || !TakesInput() || interactionState_ != UIElementState::None)
        return;
    PointerEnterEvent(*this);
    InputManager::onCardHover.Enter(this);
    SetInteractionState(UIElementState::Hover);
}

void Card::OnPointerExit(PointerEvent& event)
{
    // A card that was locked meanwhile must not stay lifted.
    if (!IsThere() || IsDragging())
        return;
    const SceneObject* entered = event.entered.Get();
    if (interactionState_ == UIElementState::None && (entered != &Object() || event.hit.object == &Object()))
        return;
    // Something in front of the card was entered; the finger is still over the card.
    if (entered != &Object() && std::ranges::find(event.hovered, Ref<SceneObject>(&Object())) != event.hovered.end())
        return;
    PointerExitEvent(*this);
    InputManager::onCardHover.Exit(this);
    SetInteractionState(UIElementState::None);
}

void Card::OnPointerDown(PointerEvent& event)
{
    if (!IsLeft(event) || !TakesInput())
        return;
    ScrumbleHaptics::Select();
    PointerDownEvent(*this);
    pointerDownTime = Time::Now();
    const std::string& slot = Object().Parent() ? Object().Parent()->Name() : Object().Name();
    if (Contains(slot, "Tag") && !Contains(slot, "Shop"))
        AudioPlayHelper::Play("sfx_tag_grab_random", Object().Position());
}

void Card::OnPointerUp(PointerEvent& event)
{
    if (IsLeft(event) && enableInputFocus_ && InputManager::DragOnSelectCard() != this)
        PointerUp();
}

void Card::PointerUp(std::optional<bool> setSelection)
{
    if (visualState == EntityVisualState::Hidden || flagAsDestroyed)
        return;
    pointerUpTime = Time::Now();
    const float pressed = float(pointerUpTime - pointerDownTime);
    PointerUpEvent(*this, pressed);
    if (pressed > CardSelectTimeThreshold || wasDragged || !clickSelectable || IsDestroyed())
        return;
    ScrumbleHaptics::Select();
    selected = setSelection.value_or(!selected);
    if (!ignorePositionReset)
        Object().SetLocalPosition({});
    SelectEvent(*this, selected);
}

void Card::OnBeginDrag(PointerEvent& event)
{
    // A second finger takes nothing while the first one holds a card. What lies beside the yard stays there.
    if (!IsLeft(event) || !TakesInput() || miniState || IsDragging() || InputManager::DraggingCard())
        return;
    if (Scrumble::CardDropZone* zone = CardDropZone())
        zone->UseAlternatePlayableArea = false;  // unless a tag wants it for this card
    Attempt("OnPlayerDragEvent", [&] { GameEvents::OnPlayerDragEvent(this); });
    BeginDragEvent(*this);
    InputManager::onCardDrag.Enter(this);
    SetInteractionState(UIElementState::Drag);
    Object().SetRotation({});
    heldAt_ = Object().Position();
    const InputManager* input = InputManager::Instance();
    offset = input ? Vector3(input->WorldPosition(event)) - Object().Position() : Vector3();
    offset.z = 0;
    if (ImageComponent)
        ImageComponent->catchesTouches = false;
    wasDragged = true;
    const std::string slot = Object().Parent() ? Object().Parent()->Name() : std::string();
    if (Contains(slot, "Card") || Contains(slot, "Shop"))
        AudioPlayHelper::Play("ui_card_select_random", Object().Position());
}

void Card::OnDrag(PointerEvent& event)
{
    InputManager* input = InputManager::Instance();
    if (!IsLeft(event) || !enableInputFocus_ || !wasDragged || !input)
        return;
    SetInteractionState(UIElementState::Drag);
    input->UpdateRaycast(true);
    if (holder)
        holder->UpdateLook(*this);
    if (NoOffset)
        offset = {};
    Vector2 target = input->WorldPosition(event);
    if (DropZoneNeeded && DraggingOverDropZone())
        target = CardDropZone()->ClampToValidArea(target);
    const Vector3 position = Vector3(target) - offset;
    heldAt_ = {position.x, position.y, 0};
    Object().SetPosition(heldAt_);
}

void Card::OnLateFrame(float)
{
    // Whoever else moves it, or its slot, the finger is stronger: the dog falls where it lets go.
    if (IsDragging() && wasDragged)
        Object().SetPosition(heldAt_);
}

void Card::OnEndDrag(PointerEvent& event)
{
    if (IsLeft(event) && enableInputFocus_ && InputManager::DragOnSelectCard() != this)
        EndDrag(event.dragging);
}

/// No routine: an offer that is sold by it is switched off.
Task<void> Card::EndDrag(bool isPutDown)
{
    if (flagAsDestroyed || !IsDragging())
        co_return;
    releasedDropZone = InputManager::DropZone();
    if (isPutDown && visualState == EntityVisualState::Yard && releasedDropZone == CardDropZone()) {
        // The dog falls from where it was let go, not from its way there. The next touch takes its card meanwhile.
        // Whatever else is put down is used at once, before another finger does something.
        if (holder && cardVisual && cardVisual->IsSnapping())
            holder->FreeFinger(*this);
        while (cardVisual && cardVisual->IsSnapping())
            co_await engine::EndOfFrame();
        if (flagAsDestroyed || !IsDragging())
            co_return;
    }

    const std::string slot = Object().Parent() ? Object().Parent()->Name() : std::string();
    AudioPlayHelper::Play(Contains(slot, "Tag")    ? "sfx_tag_release_random"
                          : Contains(slot, "Tool") ? "ui_dogWash_cancel_cue"
                                                   : "ui_card_release_random",
                          Object().Position());
    if (InputManager::onCardHover.ActiveTarget == this) {
        PointerExitEvent(*this);
        InputManager::onCardHover.Exit(this);
    }
    EndDragEvent(*this, isPutDown);
    if (InputManager::DraggingCard() == this)
        InputManager::onCardDrag.Exit(this);
    if (IsDestroyed())
        co_return;
    SetInteractionState(UIElementState::None);
    if (ImageComponent)
        ImageComponent->catchesTouches = !(holder && holder->selectedCard);
    co_await engine::EndOfFrame();
    wasDragged = false;
}

/// Along the row. Whatever else is pressed leads out of it, and so do both sides of a column.
SceneObject* Card::OnMove(engine::MoveDirection direction)
{
    const int step = direction == engine::MoveDirection::Left ? -1 : direction == engine::MoveDirection::Right ? 1 : 0;
    if (step == 0 || !holder)
        return nullptr;
    const std::vector<Ref<Card>>& hand = holder->Hand();
    const auto own = std::ranges::find(hand, Ref<Card>(this));
    if (own == hand.end() || !hand.front() || !hand.back())
        return nullptr;
    const Vector3 length = hand.back()->Object().Position() - hand.front()->Object().Position();
    int next = int(own - hand.begin()) + step;
    const auto card = [&] { return next >= 0 && next < int(hand.size()) ? hand[std::size_t(next)].Get() : nullptr; };
    while (card() && card()->visualState == EntityVisualState::Hidden)  // sold or chosen
        next += step;
    return card() && std::abs(length.y) <= std::abs(length.x) ? &card()->Object() : nullptr;
}

}  // namespace Scrumble
