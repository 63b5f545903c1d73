/*
 * Joins a card's data record to a scene object: the record decides which components the object
 * gets, and a separate visual object shows it. SetData() fills the card, OnStart() makes the
 * visual, and UpdateData() later brings both in line with a changed record. In between the card
 * keeps track of pointer, selection and visibility, and answers for its pictures and its place in
 * the row. PlayCard() ends its time in the hand, once, by a trigger of its own or by spawning an
 * entity.
 */
#include "game/cards/Card.h"

#include <algorithm>

#include "audio/AudioPlayHelper.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Layout.h"
#include "engine/interface/Selectable.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/World.h"
#include "foundation/helpers/LowerCase.h"
#include "foundation/reporting/ReportingExtensions.h"
#include "game/cards/CardDropZone.h"
#include "game/cards/CardVisual.h"
#include "game/cards/HorizontalCardHolder.h"
#include "game/cards/ICardPlayedTrigger.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/cards/VisualCardsHandler.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/catalogue/ICardComponent.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/interface/InputManager.h"
#include "game/rules/disciplines/Rock.h"
#include "game/run/Player.h"
#include "game/shops/DogWashComponent.h"
#include "game/tags/DogTag.h"
#include "game/yard/Dog.h"
#include "game/yard/Spawning.h"
#include "game/yard/traits/Trait.h"

namespace Scrumble {

using engine::Time;
using Sonwick::AudioPlayHelper;
using Tamsel::Attempt;
using Tamsel::LowerCase;

// -- the record

void Card::SetData(CardDataPtr record)
{
    // Null is allowed and leaves a card without a record: ID() then gives 0, SizeInternal() -1 and
    // the texts are empty.
    data = std::move(record);
    if (!data)
        return;
    Object().SetName(std::to_string(data->IDName()));
    // Components come before BindDog() and FindImageResource(), since both look through what is on
    // the object by then.
    Constants::AddComponent(Object(), data->BaseDogPrefab(), false);
    Constants::AddComponents(Object(), data->Behaviours(), false);
    BindDog(data);
    EnableCardComponents<DogWashComponent>(this, true);
    FindImageResource();
}

void Card::BindDog(const CardDataPtr& record)
{
    if (!record->IsRealDog())
        return;
    // Uses a Dog that is already there, so that binding again after a change doesn't add a second
    // one.
    Dog* dog = Object().Get<Dog>();
    if (!dog)
        dog = &Object().AddDisabled<Dog>();
    // The card only carries the dog's data; one that was found may be switched on and must not act
    // while it is a card.
    dog->SetEnabled(false);
    dog->SetEntityData(record);
}

void Card::FindImageResource()
{
    // Forgets the old one first, as it may have been removed; if no other is found, the getters
    // fall back to paths made from the record.
    imageResource_ = nullptr;
    for (ICardImageResource* resource : Object().GetAll<ICardImageResource>()) {
        const auto* component = dynamic_cast<const Component*>(resource);
        // The card itself can turn up in this list. If it were chosen, InnerFill() and its like
        // would call themselves without end. Those marked as destroyed are still listed and have
        // to be passed over, too.
        if (component == this || !component || component->IsDestroyed())
            continue;
        imageResource_ = resource;
        return;
    }
}

// Listens to changes of all cards, so the ID decides whether this one is meant. The card keeps its
// own record and takes over the behaviours.
void Card::UpdateData(CardDataPtr changed)
{
    // Until the end of the frame, one that has left still hears of changes.
    if (IsDestroyed() || !data || !changed || !changed->IDMatches(*data))
        return;
    // The list may be the very one that is replaced.
    const std::vector<std::string> keywords = changed->Behaviours();
    data->SetBehaviours(keywords);
    Scrumble::Instance().LogFrom(*this, "Altered Card " + std::to_string(data->IDName()));

    Constants::AddComponent(Object(), changed->BaseDogPrefab(), false);
    Constants::AddComponents(Object(), keywords, false);
    BindDog(changed);
    // Asks the record after SetBehaviours(), so the traits missing from the new list are the ones
    // that go.
    for (Trait* trait : Object().GetAll<Trait>())
        if (!data->HasTrait(trait->ID()))
            trait->Destroy();
    // Removed at once and not merely marked, so the steps below no longer meet it on the object.
    if (changed->BaseDogPrefab() != "Rock")
        if (Rock* rock = Object().Get<Rock>())
            rock->DestroyNow();

    EnableCardComponents<DogWashComponent>(this, true);
    EnableCardComponents<DogTag>(this, enableDogTagComponents);
    // Components have come and gone by now, so the source of the pictures is looked up again
    // before the visual is refreshed.
    FindImageResource();
    if (cardVisual)
        cardVisual->UpdateVisuals();
}

int Card::ID() const
{
    return data ? data->IDName() : 0;
}

std::string Card::ImagePath() const
{
    return data ? data->Image() : std::string();
}

const std::vector<std::string>& Card::BehaviourKeywords() const
{
    // A reference is returned, so the empty list has to outlive the call.
    static const std::vector<std::string> none;
    return data ? data->Behaviours() : none;
}

int Card::SizeInternal() const
{
    return data ? data->Size() : -1;
}

IEntityHolder* Card::Holder() const
{
    return holder.Get();
}

bool Card::IsType(std::type_index type) const
{
    return data && data->IsType(type);
}

void Card::AddTrait(std::type_index trait)
{
    if (data)
        data->AddTrait(trait);
}

// -- life

void Card::OnCreate()
{
    canvas = Object().GetInParents<engine::Canvas>(true);
    if (findImageComponent)
        ImageComponent = Object().Get<engine::Image>();
}

void Card::OnStart()
{
    if (instantiateVisual && cardVisualPrefab) {
        // A slot that was made in this frame has no place yet.
        if (Object().Parent() && Object().Parent()->Parent())
            engine::Layout::Rebuild(*Object().Parent()->Parent());

        // The row's handler is preferred, then the canvas; without either the visual has no
        // parent.
        SceneObject* parent = VisualHandler ? &VisualHandler->Object() : canvas ? &canvas->Object() : nullptr;
        SceneObject& visual = engine::World::Current().Spawn(*cardVisualPrefab, parent);
        // Starts at the draw pile if the row has one, unless appearAtPosition says otherwise. Zero
        // there means that no place was given, so the origin can't be asked for.
        if (holder && holder->DrawTransform)
            visual.SetPosition(holder->DrawTransform->Position());
        if (appearAtPosition != Vector3())
            visual.SetPosition(appearAtPosition);

        cardVisual = visual.GetInChildren<CardVisual>(true);
        if (cardVisual) {
            cardVisual->InitialiseVisuals(*this);
            // OverrideSorting() may have been called before there was a visual; what it kept is
            // applied now.
            if (overrideSorting_)
                cardVisual->OverrideSorting(true, sortingLayerName_, sortingOrder_);
        }
    }
    FindImageResource();
    // Comes after the visual was made, because TurnFaceDown() does nothing without one.
    if (forceStartUnrevealed) {
        isRevealed = false;
        TurnFaceDown();
    }
    Listen(GameEvents::OnCardModified, &Card::UpdateData);
}

void Card::OnFrame(float)
{
    if (data)
        data->SetWorldPosition(Object().Position());
}

void Card::OnFocus(bool focused)
{
    // The pointer may have been released while the focus was elsewhere, so a drag is ended here
    // and not carried on.
    if (focused)
        ResetState();
}

void Card::OnDestroy()
{
    if (holder)
        holder->FreeFinger(*this);
    // The visual isn't a child of the card and wouldn't go with it. The warning is for a visual
    // that vanished early; it is left out before OnStart() and while the scene closes, when the
    // order of destruction says nothing.
    if (cardVisual)
        cardVisual->Object().Destroy();
    else if (instantiateVisual && HasStarted() && !Object().GetScene().IsClosing())
        Log::Warning("Card Visual Destroyed Before The Card Was", Id());
}

// -- state

bool Card::IsThere() const
{
    return visualState != EntityVisualState::Hidden && !flagAsDestroyed && enableInputFocus_;
}

bool Card::TakesInput() const
{
    if (!IsThere())
        return false;
    // Rows switch their cards off while a lock is held.
    const auto* selectable = Object().Get<engine::Selectable>();
    return !selectable || selectable->IsInteractable();
}

void Card::SetInteractionState(UIElementState state, bool locked)
{
    // A locked state holds against every other one until UnlockInteractionState(), which also sets
    // it back to None.
    if (interactionState_ == state || interactionStateLocked_)
        return;
    interactionState_ = state;
    interactionStateLocked_ = locked;
}

void Card::UnlockInteractionState()
{
    interactionStateLocked_ = false;
    interactionState_ = UIElementState::None;
}

void Card::ForceHover(bool active)
{
    if (visualState == EntityVisualState::Hidden || flagAsDestroyed)
        return;
    if (active) {
        PointerEnterEvent(*this);
        SetInteractionState(UIElementState::Hover, true);
    } else {
        // The exit event goes first, so that whatever state it leaves, unlocking ends in None.
        PointerExitEvent(*this);
        UnlockInteractionState();
    }
}

void Card::SetVisualState(EntityVisualState state)
{
    if (visualState == state)
        return;
    visualState = state;
    // Being visible isn't enough: in a locked row the card stays switched off, and TakesInput()
    // goes by that.
    if (auto* selectable = Object().Get<engine::Selectable>())
        selectable->SetInteractable(state != EntityVisualState::Hidden && !(holder && holder->IsLocked()));
    if (cardVisual)
        cardVisual->SetVisualState(state);
}

void Card::Deselect()
{
    if (visualState == EntityVisualState::Hidden || flagAsDestroyed || !selected)
        return;
    selected = false;
    // The position is relative to the slot, so zero puts the card back into its place.
    Object().SetLocalPosition({});
}

void Card::ResetState()
{
    // The drag ends while the card still counts as dragged. The fields are cleared afterwards, so
    // that nothing the end of the drag leaves in them lasts.
    if (interactionState_ == UIElementState::Drag)
        EndDrag(false);
    selected = false;
    pointerUpTime = Time::Now();
    releasedDropZone = nullptr;
    if (!ignorePositionReset)
        Object().SetLocalPosition({});
}

// -- pictures

std::string Card::InnerFill() const
{
    return imageResource_ ? imageResource_->InnerFill() : std::string();
}

std::string Card::InnerImage() const
{
    // With the image "rex" the path is "CardArt/Cards/rex", and Corner() puts "card_corner_"
    // before the name.
    return imageResource_ ? imageResource_->InnerImage() : "CardArt/Cards/" + ImagePath();
}

std::string Card::Yard() const
{
    return imageResource_ ? imageResource_->Yard() : "CardArt/Cards/" + ImagePath();
}

std::string Card::Corner() const
{
    return imageResource_ ? imageResource_->Corner() : "CardArt/Cards/card_corner_" + ImagePath();
}

std::string Card::OuterFill() const
{
    return imageResource_ ? imageResource_->OuterFill() : "cards/background/white/outer";
}

std::string Card::InnerBorder() const
{
    return imageResource_ ? imageResource_->InnerBorder() : "cards/border/black/inner";
}

std::string Card::OuterBorder() const
{
    return imageResource_ ? imageResource_->OuterBorder() : "cards/border/black/outer";
}

std::string Card::Mini() const
{
    // A cast of null gives null, so a card without a resource and a resource without a small
    // picture both end in an empty text.
    const auto* mini = dynamic_cast<const IMiniCardImageResource*>(imageResource_.Get());
    return mini ? mini->Mini() : std::string();
}

void Card::FlipCard(bool isFaceUp)
{
    if (cardVisual)
        cardVisual->FlipCard(isFaceUp);
}

void Card::TurnFaceDown()
{
    if (!cardVisual)
        return;
    cardVisual->FlipOnStart = false;
    cardVisual->FlipCard(false);
}

void Card::SetToMiniState(bool active)
{
    constexpr Vector2 kMiniSize{126, 126};
    miniState = active;
    if (engine::RectTransform* touched = active ? Object().Rect() : nullptr)
        touched->SetSizeDelta(kMiniSize);
    if (!cardVisual)
        return;
    // The refresh is needed in both directions; shrinking follows it, so that the refresh doesn't
    // undo it.
    cardVisual->UpdateVisuals();
    if (active)
        cardVisual->ShrinkToMini();
}

void Card::OverrideSorting(bool overrideSorting, std::string sortingLayerName, int sortingOrder)
{
    // Kept as well as passed on, because OnStart() needs it for a visual that doesn't exist yet.
    overrideSorting_ = overrideSorting;
    sortingLayerName_ = std::move(sortingLayerName);
    sortingOrder_ = sortingOrder;
    if (cardVisual)
        cardVisual->OverrideSorting(overrideSorting_, sortingLayerName_, sortingOrder_);
}

Vector3 Card::ParticleFollowPosition() const
{
    // The visual is an object of its own and can be away from the card, so particles go where the
    // player sees it.
    return cardVisual ? cardVisual->Object().Position() : Object().Position();
}

Quaternion Card::ParticleFollowRotation() const
{
    return cardVisual ? cardVisual->Object().Rotation() : Object().Rotation();
}

// -- place in the row

namespace {

/// The slot of a card in its row, or null.
const SceneObject* SlotOf(const Card& card)
{
    const SceneObject* slot = card.Object().Parent();
    // Also makes sure that the slot has a parent, which the callers below use without asking.
    return slot && slot->tag == "Slot" && slot->Parent() ? slot : nullptr;
}

}  // namespace

int Card::SiblingAmount() const
{
    const SceneObject* slot = SlotOf(*this);
    // Counts the others: five slots give 4, which is also the highest ParentIndex().
    return slot ? slot->Parent()->ChildCount() - 1 : 0;
}

int Card::ParentIndex() const
{
    const SceneObject* slot = SlotOf(*this);
    return slot ? slot->SiblingIndex() : 0;
}

float Card::NormalizedPosition() const
{
    const int others = SiblingAmount();
    // Runs from 0 to 1 along the row: the second of five cards gives 1 / 4 = 0.25. A card alone or
    // outside a slot gives 0 and never divides by zero.
    return others > 0 ? float(ParentIndex()) / float(others) : 0;
}

// -- drop zones

Scrumble::CardDropZone* Card::CardDropZone() const
{
    return holder ? holder->CardDropZone() : nullptr;
}

bool Card::DraggingOverDropZone() const
{
    const Scrumble::CardDropZone* below = InputManager::DropZone();
    // Only the zone of the card's own row counts. Without the check for null, no zone below and a
    // row without one would pass as equal.
    return IsDragging() && below && below == CardDropZone();
}

Vector3 Card::GetNearestDropZonePoint(float ratio) const
{
    const Vector3 position = Object().Position();
    const Scrumble::CardDropZone* zone = CardDropZone();
    // Only x and y are moved into the zone; z keeps the card's depth.
    return zone ? Vector3(zone->ClampToValidArea(position.XY(), ratio), position.z) : position;
}

void Card::SnapToDropZone()
{
    if (cardVisual)
        cardVisual->SnapToCardPosition();
}

// -- play

void Card::PlayCard()
{
    if (played || !enableInputFocus_ || !data)
        return;
    // Set before anyone is told, so a listener that calls PlayCard() again achieves nothing.
    played = true;
    NonPlayerCardManager::EndEdits(data);
    Log::Info("=== CARD - " + Object().Name() + " " + data->BaseComponent() + " - played from hand");
    // If a listener throws, it is logged and the card is still played; otherwise it would count as
    // played without any effect.
    Attempt("OnCardPlayed", [&] { GameEvents::OnCardPlayed(this); });
    // A trigger takes over completely: no entity is spawned here and no release sounds are played.
    if (auto* trigger = Object().Get<ICardPlayedTrigger>()) {
        trigger->PlayCard();
        return;
    }
    // Starts where the visual is, so that the entity appears where the card was seen. Without one
    // the card's own place serves, turned about z alone; the depth is 8 either way.
    const Vector3 position = cardVisual ? cardVisual->GetSpawnPosition() : Object().Position();
    const Quaternion rotation = cardVisual ? cardVisual->GetSpawnRotation() : Quaternion::Euler(0, 0, Object().Angle());
    Spawning::SpawnEntity(*this, Scrumble::Instance().Player(), Vector3{position.x, position.y, 8}, rotation);
    PlayTraitReleaseSound();
}

void Card::TryPeekSelectCard()
{
    if (holder)
        holder->SelectPeekCard(*this);
}

void Card::PlaySound(std::string_view name)
{
    // A name without a sound falls back to a common cue, so callers can put names together without
    // checking them.
    AudioPlayHelper::Play(AudioPlayHelper::Find(name) ? name : "sfx_trait_activate_cue", Object().Position());
}

void Card::PlayTraitReleaseSound()
{
    // A trait "Swift" asks for "sfx_trait_swift_drop_cue". Each trait on the object plays one
    // sound and the card's own drop follows, so two traits make three.
    for (const Trait* trait : Object().GetAll<Trait>())
        PlaySound("sfx_trait_" + LowerCase(trait->ID()) + "_drop_cue");
    PlaySound("ui_card_drop_random");
}

}  // namespace Scrumble
