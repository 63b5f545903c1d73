/*
 * Flies single cards to the yard, to a pile or beside the hand, and lets their effect happen on
 * arrival. Most flights begin with GetTemporaryCard, which finds or spawns a card and keeps it in
 * temporaryCards_; a tween or coroutine moves it, and its end spawns a body or fills a pile before
 * DestroyTemporaryCard clears it away. Lasting effects are announced as a Promise at the start and
 * kept on landing. Cards, hand and sender may vanish during a flight, so end calls hold Refs or
 * look things up again.
 */
#include "game/cards/NonPlayerCardManager.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "audio/AudioPlayHelper.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/interface/Selectable.h"
#include "engine/objects/World.h"
#include "engine/tweens/Tween.h"
#include "foundation/reporting/ReportingExtensions.h"
#include "game/cards/Card.h"
#include "game/cards/CardVisual.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/cards/TemporaryCardData.h"
#include "game/cards/VisualCardsHandler.h"
#include "game/catalogue/AssetManager.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/CardEvents.h"
#include "game/catalogue/DeckAsset.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/interface/InputManager.h"
#include "game/interface/ScrumbleCamera.h"
#include "game/interface/UIHighlight.h"
#include "game/run/Player.h"
#include "game/yard/DogSpawner.h"
#include "game/yard/Spawning.h"
#include "game/yard/YardEntity.h"
#include "game/yard/traits/Pack.h"
#include "game/yard/traits/Zoomy.h"

namespace Scrumble {

using engine::Ease;
using engine::Sequence;
using engine::Sparkle;
using engine::Tween;
using Tamsel::Attempt;
using Tamsel::ReportingExtensions;

namespace {

Vector3 PositionOf(const Ref<SceneObject>& object)
{
    return object ? object->Position() : Vector3();
}

// Takes a pointer to member, so one function serves all the deck anchors. Without a manager or
// without the anchor the result is the default Vector3.
Vector3 AnchorOf(Ref<SceneObject> NonPlayerCardManager::*anchor)
{
    const NonPlayerCardManager* manager = NonPlayerCardManager::Instance();
    return manager ? PositionOf(manager->*anchor) : Vector3();
}

PlayerCardsHand* PlayerHand()
{
    const Player* player = Scrumble::Instance().Player();
    return player ? player->cardHolder.Get() : nullptr;
}

/// Who sends a card on its way stays known until it lands, though that dog may have merged or zoomed away meanwhile: a
/// trait like it comes along.
IEventOrigin* TakeAlong(Card& card, IEventOrigin* origin)
{
    // The copy hangs on a child of the card, so it lives just as long as the card does. An origin
    // that is no trait, such as the manager itself, gets no copy.
    const auto* trait = dynamic_cast<const Trait*>(origin);
    SceneObject* luggage = trait ? &card.Object().AddChild("Origin") : nullptr;
    return trait ? dynamic_cast<IEventOrigin*>(Trait::AddTraitFromKeyword(*luggage, trait->Keyword(), false)) : nullptr;
}

/// Usually the one that was chosen for it.
Vector3 PlaceToLand(const CardData& record, Vector3 chosen, IEventOrigin* origin)
{
    // While the shepherd is active, a card sent by a Pack lands on the first active dog of its own
    // size. With no such dog, or another sender, the chosen place stands.
    if (dynamic_cast<Pack*>(origin) && Pack::ShepherdActive)
        for (const Ref<YardEntity>& entity : YardEntity::ActiveEntities())
            if (IsDog(entity.Get()) && entity->Size() == record.Size())
                return entity->Object().Position();
    return chosen;
}

/// A card that becomes a body when it arrives there.
PromisePtr PromiseToLand(const CardDataPtr& record, Vector3 place, IEventOrigin* origin, bool isFromPile = false)
{
    // The snapshot describes the body as if it already lay at its destination, with IsLanding to
    // mark it as still in the air. The sender is stored as a keyword, from which LandAgain can
    // build a trait of the same kind.
    EntitySnapshot flying;
    flying.cardData = record;
    flying.ID = record->BaseDogPrefab();
    flying.Position = {place.x, place.y, place.z};
    flying.IsLanding = true;
    flying.IsFromPile = isFromPile;
    if (const auto* trait = dynamic_cast<const Trait*>(origin))
        flying.Sender = trait->Keyword();
    return Promise::ToLieInYard(std::move(flying));
}

/// What flies when the run is left or begins anew lands nowhere: the deck is that of the next one already.
std::function<void()> Landing(Card& card, NonPlayerCardManager::CardCall callback)
{
    // The token is taken when the flight starts, not when it ends, so it belongs to the run that
    // sent the card. A card destroyed on the way empties the Ref, and then the callback doesn't
    // come either.
    return [card = Ref(&card), callback = std::move(callback), run = GameEvents::AbortGameplayToken()] {
        if (card && callback && !run.IsCancelled())
            callback(*card);
    };
}

/// A card that can't be chosen lets touches through, to whatever it flies over.
void MakeChoosable(Card& card, bool choosable)
{
    card.SetEnableInputFocus(choosable);
    if (auto* selectable = card.Object().Get<engine::Selectable>())
        selectable->SetInteractable(choosable);
    if (card.ImageComponent)
        card.ImageComponent->catchesTouches = choosable;
}

}  // namespace

void NonPlayerCardManager::ResetStatics()
{
    instance_ = nullptr;
    SecretTunnelActive = false;
}

Vector3 NonPlayerCardManager::DeckPosition()
{
    return AnchorOf(&NonPlayerCardManager::Deck);
}

Vector3 NonPlayerCardManager::DeckRevealPositionFar()
{
    return AnchorOf(&NonPlayerCardManager::DeckRevealFar);
}

Vector3 NonPlayerCardManager::DeckRevealPositionClose()
{
    return AnchorOf(&NonPlayerCardManager::DeckRevealNear);
}

Vector3 NonPlayerCardManager::CenterFocusPosition() const
{
    return PositionOf(CenterFocusTransform);
}

Vector3 NonPlayerCardManager::Near(const Ref<SceneObject>& place)
{
    Vector3 position = PositionOf(place);
    position.x += Sparkle::RandomFloat(-0.2f, 0.2f);
    position.y += Sparkle::RandomFloat(-1, 0.2f);
    return position;
}

void NonPlayerCardManager::KeepInView(Card& card)
{
    constexpr int kAboveTheGarden = 1000;
    MakeChoosable(card, true);
    card.OverrideSorting(true, "Default", kAboveTheGarden);
}

void NonPlayerCardManager::ShowInFront(Card& card)
{
    card.OverrideSorting(true, "DogWash", 1);
    card.SetHighlightIDs({UIHighlight::Deck});
}

void NonPlayerCardManager::OnCreate()
{
    instance_ = this;
}

void NonPlayerCardManager::OnFrame(float)
{
    // Cards are asked in the order they were made, and listeners get null when none can be chosen,
    // so they can let go of the last one.
    SceneObject* focusable = nullptr;
    for (const Ref<Card>& card : temporaryCards_)
        if (card && card->EnableInputFocus()) {
            focusable = &card->Object();
            break;
        }
    onFocusableTempCards(focusable);
}

// -- temporary cards

Card* NonPlayerCardManager::MakeCard(CardDataPtr record)
{
    if (!slotTemplate)
        return nullptr;
    SceneObject& slot = engine::World::Current().Spawn(*slotTemplate, &Object());
    Card* card = slot.GetInChildren<Card>(true);
    // A slot without a card in it is removed at once, or it would stay behind empty under the
    // manager.
    if (!card) {
        slot.Destroy();
        return nullptr;
    }
    card->VisualHandler = visualCardsHandler;
    card->SetData(std::move(record));
    return card;
}

// False has three meanings: no record, a card for this record exists already, or none could be
// made. Only in the second case is `card` set, so callers that can work with an existing card test
// the pointer and not the result. An existing card stays where it is, and `start` is ignored.
bool NonPlayerCardManager::GetTemporaryCard(CardDataPtr record, Card*& card, Place start)
{
    card = nullptr;
    if (!record)
        return false;
    if (TryFindTemporaryCard([&](const Card& other) { return other.Data()->IDMatches(*record); }, card))
        return false;
    // A missing prefab is only logged here; the card is still made and can fly.
    if (record->IsRealDog() && !AssetManager::TryGetYardPrefab(*record))
        Log::Error("Missing dog prefab at path: DogPrefabs/" + record->BaseDogPrefab(), Id());
    card = MakeCard(std::move(record));
    if (!card)
        return false;
    MakeChoosable(*card, false);
    if (start) {
        // Without this flag the card could be drawn back to its slot instead of starting from the
        // given place.
        card->ignorePositionReset = true;
        card->Object().SetPosition(*start);
        card->appearAtPosition = *start;
    }
    temporaryCards_.push_back(card);
    return true;
}

Card* NonPlayerCardManager::GetTemporaryCard(CardDataPtr record, Place start)
{
    Card* card = nullptr;
    GetTemporaryCard(std::move(record), card, start);
    return card;
}

bool NonPlayerCardManager::DestroyTemporaryCard(Card* card)
{
    if (!card || !IsTemporaryCard(card))
        return false;
    // Empty Refs left by cards that were destroyed elsewhere are swept out in the same pass.
    std::erase_if(temporaryCards_, [card](const Ref<Card>& other) { return !other || other.Get() == card; });
    card->flagAsDestroyed = true;
    // The card usually sits inside a slot spawned for it, and the slot has to go with it. If the
    // parent is the manager's own object, there is no slot between them, and destroying the parent
    // would take the manager and every other temporary card along.
    SceneObject* slot = card->Object().Parent();
    (slot && slot != &Object() ? *slot : card->Object()).Destroy();
    return true;
}

bool NonPlayerCardManager::IsTemporaryCard(const Card* card) const
{
    return card && std::ranges::any_of(temporaryCards_, [card](const Ref<Card>& other) { return other.Get() == card; });
}

// Cards already flagged as destroyed are skipped, so a new flight can't pick up one that is about
// to go. On failure `card` becomes null, whatever it held before.
bool NonPlayerCardManager::TryFindTemporaryCard(const std::function<bool(const Card&)>& predicate, Card*& card) const
{
    const auto found = std::ranges::find_if(
        temporaryCards_, [&](const Ref<Card>& other) { return other && !other->IsDestroyed() && predicate(*other); });
    card = found == temporaryCards_.end() ? nullptr : found->Get();
    return card != nullptr;
}

// Appends to `cards` without clearing it first.
void NonPlayerCardManager::FindTemporaryCards(const std::function<bool(const Card&)>& predicate,
                                              std::vector<Ref<Card>>& cards) const
{
    for (const Ref<Card>& card : temporaryCards_)
        if (card && !card->IsDestroyed() && predicate(*card))
            cards.push_back(card);
}

TemporaryCardData* NonPlayerCardManager::GetTempCard(int id)
{
    std::vector<Ref<ICardEntity>> found;
    if (ICardEntity::FindCardEntityAnywhere(found, [id](const ICardEntity& e) { return e.EntityID() == id; }) == 0)
        return nullptr;
    // The search can return a card on the screen or a bare record. For a record a card is made,
    // but not entered in temporaryCards_, so DestroyTemporaryCard would refuse it and the play has
    // to clean it up.
    auto* card = dynamic_cast<Card*>(found.front().Get());
    if (!card && dynamic_cast<CardData*>(found.front().Get()))
        card = MakeCard(found.front()->EntityData());
    if (!card)
        return nullptr;
    // Plays that are over are used again before a new one is added. They are held by shared_ptr,
    // so the returned pointer stays good when the vector grows.
    auto play = std::ranges::find_if(plays_, [](const auto& other) { return !other->IsInUse(); });
    if (play == plays_.end())
        play = plays_.insert(play, std::make_shared<TemporaryCardData>());
    (*play)->Init(*card);
    return play->get();
}

void NonPlayerCardManager::SetAsInputTarget()
{
    InputManager* input = InputManager::Instance();
    if (!input || temporaryCards_.empty())
        return;
    std::vector<Ref<Card>> focusable;
    FindTemporaryCards([](const Card& card) { return card.EnableInputFocus(); }, focusable);
    // Focus moves on by one and ends at the hand. With three cards and the second in focus, next
    // is 2 and the third gets it; from the third, next is 3 and the hand does. If none has focus,
    // it starts at the first.
    std::size_t next = 0;
    for (std::size_t i = 0; i < focusable.size(); ++i)
        if (input->IsInputTarget(focusable[i].Get()))
            next = i + 1;
    if (next < focusable.size())
        input->MovePointerTo(&focusable[next]->Object());
    else
        input->FocusHand();
}

void NonPlayerCardManager::LandAgain(const CardDataPtr& record, Vector3 place, std::string_view sender, bool isFromPile)
{
    // Whoever threw it is gone; the card takes a trait like it along.
    SceneObject& thrower = Object().AddChild("Thrower");
    IEventOrigin* origin =
        sender.empty() ? nullptr : dynamic_cast<IEventOrigin*>(Trait::AddTraitFromKeyword(thrower, sender, false));
    CardDataPtr own;
    const PlayerCardsHand* hand = isFromPile ? PlayerHand() : nullptr;
    // PlayFromPile takes the record out of the draw pile by comparing pointers, so a restored
    // record won't do: the hand's own one with the same name is looked up. If there is none, the
    // card flies in from the default start.
    if (hand && hand->TryFindCardData(record->IDName(), own))
        PlayFromPile(own, place, origin);
    else
        PlayCard(record, PositionOf(DefaultCardStart), place, origin);
    // The thrower can go at once, because starting the flight has already put a copy of its trait
    // on the card.
    thrower.Destroy();
}

// -- moves

void NonPlayerCardManager::MoveCardTo(Card& card, Vector3 end, CardCall callback, float duration)
{
    Tween::Move(card.Object(), end, duration).OnEnd(Landing(card, std::move(callback)));
}

void NonPlayerCardManager::MoveCardTo(Card& card, Vector3 end, IEventOrigin* origin, OriginCall callback,
                                      float duration)
{
    // Only the default landing makes a promise here; a caller with a callback of its own has to
    // make one itself, as PlayFromPile does. The promise is kept before the body is spawned, so
    // the landing and the body don't both stand for the same dog.
    if (!callback)
        callback = [self = Ref(this), promise = PromiseToLand(card.Data(), end, origin)](Card& arrived,
                                                                                         IEventOrigin* cause) {
            promise->Keep();
            if (self)
                self->DefaultCardCallback(arrived, cause);
        };
    MoveCardTo(
        card, end,
        [origin = Ref<IEventOrigin>(origin), alike = Ref<IEventOrigin>(TakeAlong(card, origin)),
         callback = std::move(callback)](Card& arrived) { callback(arrived, origin ? origin.Get() : alike.Get()); },
        duration);
}

void NonPlayerCardManager::MoveCardSequence(Card& card, Vector3 end, CardCall callback, float duration, float delay,
                                            bool reveal)
{
    // The steps run one after another, and the callback waits for the pause too: with a duration
    // of 1 and a delay of 0.5 the card turns after 1 s and the callback comes after 1.5 s.
    Sequence sequence(card.Object());
    SequenceExtensions::MoveCardTo(sequence, card, end, duration);
    if (reveal)
        SequenceExtensions::FlipCard(sequence, card);
    if (delay > 0)
        sequence.AppendPause(delay);
    sequence.OnEnd(Landing(card, std::move(callback)));
}

// -- into the yard

Card* NonPlayerCardManager::PlayCard(CardDataPtr record, Vector3 start, Vector3 end, IEventOrigin* origin)
{
    Card* card = nullptr;
    // If a temporary card already shows this record, nothing is thrown and the result is null.
    if (!record || !GetTemporaryCard(record->Copy(), card, start))
        return nullptr;
    MoveCardTo(*card, end, origin, {}, 1);
    return card;
}

Card* NonPlayerCardManager::PlayFromPile(const CardDataPtr& record, Vector3 end, IEventOrigin* origin)
{
    PlayerCardsHand* hand = PlayerHand();
    // Taking the record out first makes sure that it can't be drawn while it flies, nor thrown a
    // second time: the next call erases nothing and returns null.
    if (!hand || std::erase(hand->DrawPile, record) == 0)
        return nullptr;
    // Edits have to be finished before the place is chosen, since PlaceToLand compares sizes and a
    // pending promotion would change the size.
    EndEdits(record);
    end = PlaceToLand(*record, end, origin);
    return PlayTemporaryCard(record, origin, DeckPosition(), end,
                             [promise = PromiseToLand(record, end, origin, true)](Card& arrived, IEventOrigin* cause) {
                                 promise->Keep();
                                 // The hand deals with the card first, because DefaultCardCallback
                                 // destroys it. Both are looked up anew, as either may be gone by
                                 // now.
                                 if (PlayerCardsHand* hand = PlayerHand())
                                     hand->ResolveCardAfterPlay(&arrived);
                                 if (NonPlayerCardManager* manager = Instance())
                                     manager->DefaultCardCallback(arrived, cause);
                             });
}

Card* NonPlayerCardManager::PlayTemporaryCard(CardDataPtr record, IEventOrigin* origin, Place start, Place end,
                                              OriginCall callback, float duration, bool appearRevealed)
{
    if (!record)
        return nullptr;
    // The place is worked out before the record is moved away in the next call.
    const Vector3 place = PlaceToLand(*record, end.value_or(PositionOf(DefaultCardEnd)), origin);
    Card* card = nullptr;
    // Only a new card is made to start face down; one that was already flying keeps the side it
    // shows.
    if (GetTemporaryCard(std::move(record), card, start.value_or(PositionOf(DefaultCardStart))) && !appearRevealed)
        card->forceStartUnrevealed = true;
    if (!card)
        return nullptr;
    // With no sender given, the manager counts as the cause, so a callback can rely on one being
    // there unless the manager itself has gone.
    if (!origin)
        origin = this;
    MoveCardTo(*card, place, origin, std::move(callback), duration);
    return card;
}

void NonPlayerCardManager::DefaultCardCallback(Card& card, IEventOrigin* origin)
{
    try {
        Scrumble::Instance().LogFrom(*this, "=== CARD - " + std::to_string(card.ID()) + " " +
                                                card.Data()->BaseComponent() + " - played from NonPlayerCardManager");
        // Spawning reads the card and where it is now, so the card is destroyed only afterwards.
        // The replay event is wrapped in its own Attempt, so a failing listener doesn't keep the
        // card from being removed.
        YardEntity* entity = Spawning::SpawnEntity(card, origin, card.Object().Position());
        if (dynamic_cast<Zoomy*>(origin)) {
            Attempt("OnZoomyReplay", [&] { GameEvents::OnZoomyReplay(entity); });
        }
        DestroyTemporaryCard(&card);
    } catch (...) {
        ReportingExtensions::LogCurrentException("NonPlayerCardManager::DefaultCardCallback");
    }
}

YardEntity* NonPlayerCardManager::PlayEntity(CardDataPtr record, Vector3 start, bool usingPack)
{
    DogSpawner* spawner = DogSpawner::Instance();
    return spawner ? spawner->SpawnDogNoCard(std::move(record), start, usingPack) : nullptr;
}

// -- shown

Card* NonPlayerCardManager::ShowCard(CardDataPtr record, IEventOrigin* origin, Place start, Place end, float duration,
                                     CardCall callback)
{
    Card* card = GetTemporaryCard(std::move(record), start.value_or(PositionOf(DefaultCardStart)));
    if (!card)
        return nullptr;
    const Vector3 place = end.value_or(PositionOf(SideCardPosition));
    // The two overloads end differently: with a callback only that runs on arrival, without one
    // the empty origin call turns the card into a body.
    if (callback)
        MoveCardTo(*card, place, std::move(callback), duration);
    else
        MoveCardTo(*card, place, origin ? origin : this, {}, duration);
    return card;
}

Card* NonPlayerCardManager::Reveal(CardDataPtr record, Vector3 place, float duration, float delay, CardCall callback)
{
    // A copy is shown, so the record in the deck isn't tied to this card.
    Card* card = record ? GetTemporaryCard(record->Copy(), DeckPosition()) : nullptr;
    if (card)
        MoveCardSequence(*card, place, std::move(callback), duration, delay, true);
    return card;
}

Card* NonPlayerCardManager::RevealFromDeck(CardDataPtr record, float duration, float delay, CardCall callback)
{
    return Reveal(std::move(record), DeckRevealPositionFar(), duration, delay, std::move(callback));
}

Card* NonPlayerCardManager::RevealFromDeckClose(CardDataPtr record, float duration, float delay, CardCall callback)
{
    return Reveal(std::move(record), DeckRevealPositionClose(), duration, delay, std::move(callback));
}

std::vector<Ref<Card>> NonPlayerCardManager::RevealFromDeckClose(const std::vector<CardDataPtr>& records,
                                                                 float duration, float delay, CardCall callback)
{
    constexpr float kRadius = 1.5f;
    constexpr float kAngle = 220;
    std::vector<Ref<Card>> cards;
    for (std::size_t i = 0; i < records.size(); ++i) {
        // Spreads the cards over 220 degrees, centred on 0. Three cards get -110, 0 and 110: the
        // middle one lies 1.5 to the left of the anchor, the others about 0.5 to the right and 1.4
        // above or below. A single card takes 0, which also avoids dividing by zero.
        const float degrees = records.size() < 2 ? 0 : kAngle / float(records.size() - 1) * float(i) - kAngle / 2;
        const float angle = degrees * std::numbers::pi_v<float> / 180;
        const Vector3 place = DeckRevealPositionClose() - Vector3{std::cos(angle), std::sin(angle), 0} * kRadius;
        // A card that can't be made leaves an empty Ref, so results keep the same index as their
        // records. The callback is copied and comes once for each card.
        cards.emplace_back(Reveal(records[i], place, duration, delay, callback));
    }
    return cards;
}

// -- into a pile

Task<void> NonPlayerCardManager::CenterThenDeck(Ref<Card> card, CardCall callback, bool discardPile, float duration)
{
    // The record is fetched before the first wait, because the card may be destroyed during the
    // flight while its record must still reach the pile.
    const CardDataPtr record = card->Data();
    // It comes, also if another effect on the same card ends its flight early.
    const PromisePtr promise = Promise::ToCome(record, discardPile ? Pile::Discard : Pile::Draw);
    co_await Fly(card, CenterFocusPosition());
    co_await GameEvents::GameplayMilliseconds(duration * 1000.0);
    if (card)
        card->TurnFaceDown();
    co_await Fly(card, DeckPosition());
    try {
        promise->Keep();
        CardDataPtr here;
        // Something else may have brought the record in meanwhile, so it is added only if the hand
        // doesn't know it yet. Otherwise the same card would be in the run twice.
        if (PlayerCardsHand* hand = PlayerHand(); hand && !hand->TryFindCardData(record->IDName(), here)) {
            if (discardPile) {
                hand->DiscardPile.push_back(record);
                hand->AddCardToDeckAsset(record);
            } else {
                hand->AddCardToDraw(record);
            }
        }
        if (callback && card)
            callback(*card);
        DestroyTemporaryCard(card.Get());
    } catch (...) {
        Log::CurrentException("A card on its way into a pile", Id());
    }
}

void NonPlayerCardManager::CenterAndAddToDeck(CardDataPtr record, CardCall callback, bool discardPile, float duration)
{
    Sonwick::AudioPlayHelper::Play("ui_card_draw_random");
    if (Card* card = GetTemporaryCard(std::move(record), CenterFocusPosition()))
        CenterThenDeck(card, std::move(callback), discardPile, duration);
}

void NonPlayerCardManager::ShowCardAndAddToDeck(CardDataPtr record, Place start)
{
    // The first call places a new card at `start`. CenterAndAddToDeck then finds that same card by
    // its record, so it flies from there to the middle instead of appearing in it. If the record
    // was already being shown, nothing is added again.
    if (Card* card = nullptr; GetTemporaryCard(record, card, start.value_or(DeckRevealPositionFar())))
        CenterAndAddToDeck(std::move(record), {}, false, 0.5f);
}

void NonPlayerCardManager::AddCardToDeck(Card* card, CardCall callback, Pile pile, float duration)
{
    if (!card)
        return;
    MoveCardTo(
        *card, DeckPosition(),
        [self = Ref(this), callback = std::move(callback), pile,
         promise = Promise::ToCome(card->Data(), pile)](Card& arrived) {
            // The pile gets the card before the promise is kept, and the card is destroyed last,
            // since the pile and the callback still use it. DestroyTemporaryCard does nothing to a
            // card that isn't temporary.
            if (PlayerCardsHand* hand = PlayerHand())
                hand->AddToPile(&arrived, pile);
            promise->Keep();
            if (callback)
                callback(arrived);
            if (self)
                self->DestroyTemporaryCard(&arrived);
        },
        duration);
}

void NonPlayerCardManager::AddCardToDeck(Vector3 from, CardDataPtr record, CardCall callback, bool discardPile,
                                         float duration)
{
    if (Card* card = GetTemporaryCard(std::move(record), from))
        CenterThenDeck(card, std::move(callback), discardPile, duration);
}

void NonPlayerCardManager::AddCardToDeck(Card* existingCard, CardCall callback, bool discardPile, float duration)
{
    if (!existingCard)
        return;
    Card* card = nullptr;
    // A new card takes over which side is up. If a temporary card for this record exists already,
    // perhaps this very one, that one flies as it is.
    if (GetTemporaryCard(existingCard->Data(), card, existingCard->Object().Position()))
        card->isRevealed = existingCard->isRevealed;
    if (card)
        CenterThenDeck(card, std::move(callback), discardPile, duration);
}

Task<void> NonPlayerCardManager::VisuallyRemoveCardFromDeck(CardDataPtr record)
{
    // The promise comes first, so the removal is on record before anything waits.
    const PromisePtr promise = Promise::ToLeave(record);
    EndEdits(record);
    const Ref<PlayerCardsHand> hand = PlayerHand();
    if (hand)
        std::erase(hand->DrawPile, record);  // nobody draws it any more
    const Ref<Card> leaving = GetTemporaryCard(record, DeckPosition());
    co_await Fly(leaving, DeckRevealPositionClose() - Vector3{10, 20, 0});
    promise->Keep();
    // The card may have left the deck by another way during the flight, so membership is checked
    // again before it is removed.
    if (hand && hand->IsInDeckAsset(*record))
        hand->RemoveCardFromPlay(record);
    DestroyTemporaryCard(leaving.Get());
}

// -- with a card of the hand

void NonPlayerCardManager::AutoPlayFromHand(Card* cardInHand, IEventOrigin*, float duration)
{
    if (!cardInHand || !PlayerHand())
        return;
    cardInHand->ignorePositionReset = true;
    Tween::StopAll(cardInHand->Object());
    const Rect area = Scrumble::Instance().DropArea();
    // Keeps a tenth of the width free on both sides: an area from -5 with a width of 10 gives x
    // between -4 and 4.
    const float x = Sparkle::RandomFloat(area.x + 0.1f * area.width, area.XMax() - 0.1f * area.width);
    const float y = area.y + Sparkle::RandomFloat(-0.3f, 0.3f);
    const auto play = [card = Ref(cardInHand), run = GameEvents::AbortGameplayToken(), self = Ref(this), duration] {
        // The player, or whoever else sent it off, may have been quicker.
        if (!card || card->played || run.IsCancelled())
            return;
        // A card in the player's hand isn't snatched away. The flight starts over and asks again
        // when it ends, until the card is let go or played.
        if (card->IsDragging()) {
            if (self)
                self->AutoPlayFromHand(card.Get(), nullptr, duration);  // should it come back to the hand
            return;
        }
        try {
            if (ScrumbleCamera* camera = Scrumble::Instance().Camera())
                camera->ClearMouseTracking();
            card->PlayCard();
            // Playing can destroy the card, so its Ref is tested again before the hand deals with
            // it.
            if (PlayerCardsHand* hand = PlayerHand(); hand && card)
                hand->ResolveCardAfterPlay(card.Get());
        } catch (...) {
            ReportingExtensions::LogCurrentException("NonPlayerCardManager::AutoPlayFromHand");
        }
    };
    Tween::Move(cardInHand->Object(), {x, y, 0}, duration).SetEase(Ease::OutCubic).OnEnd(play);
}

void NonPlayerCardManager::DiscardCardFromHand(Card* cardInHand, IEventOrigin* origin, Vector3 end, CardCall callback,
                                               float duration)
{
    // Sets the flag and tests its old value in one step, so a second discard during the flight
    // does nothing.
    if (!cardInHand || std::exchange(cardInHand->isLeaving, true))
        return;
    ShowInFront(*cardInHand);
    MoveCardTo(
        *cardInHand, end, origin,
        [callback = std::move(callback)](Card& arrived, IEventOrigin* cause) {
            arrived.isLeaving = false;
            // Without a cause it would be the hand itself that discards it, though only the tag was sold meanwhile.
            if (PlayerCardsHand* hand = PlayerHand(); hand && hand->IsInDeckAsset(*arrived.Data()))
                hand->AddCardToDiscard(&arrived, cause ? cause : Instance());
            if (callback)
                callback(arrived);
        },
        duration);
}

Task<void> NonPlayerCardManager::ModifyCardDataInHand(Ref<Card> cardInHand, Promise::Change change,
                                                      std::function<void()> then)
{
    if (!cardInHand)
        co_return;
    const PromisePtr edit = Promise::ToChange(cardInHand->Data(), std::move(change));
    // One that flies off by itself isn't held up.
    const auto stays = [&] { return cardInHand && !cardInHand->ignorePositionReset && !cardInHand->isLeaving; };
    if (stays())
        co_await Fly(cardInHand, PositionOf(SideCardPosition));
    // The change is due even if the card is gone by now, since it belongs to the record and not to
    // the picture.
    edit->Keep();
    if (then)
        then();
    if (!stays())
        co_return;
    // Among the others again.
    cardInHand->OverrideSorting(false, {}, 0);
    cardInHand->SetHighlightIDs({"CardHand"});
    // Local zero is the card's place in its slot, so it finds its way back even if the slots have
    // shifted meanwhile.
    Tween::LocalMove(cardInHand->Object(), {}, 0.5f).SetEase(Ease::OutBack);
}

void NonPlayerCardManager::ModifyCardInHand(Card* cardInHand, CardCall callback, float moveDuration)
{
    if (!cardInHand)
        return;
    ShowInFront(*cardInHand);
    // Picks a random point on a circle of radius 1 around the side position, so cards changed at
    // the same time seldom cover each other.
    const float angle = Sparkle::RandomFloat(0, 2 * std::numbers::pi_v<float>);
    MoveCardTo(*cardInHand, PositionOf(SideCardPosition) + Vector3{std::cos(angle), std::sin(angle), 0},
               std::move(callback), moveDuration);
}

namespace SequenceExtensions {

Sequence& MoveCardTo(Sequence& sequence, Card& card, Vector3 position, float duration)
{
    return sequence.Append(Tween::Move(card.Object(), position, duration));
}

Sequence& FlipCard(Sequence& sequence, Card& card)
{
    // The step runs only when the sequence reaches it, and by then the card may be gone, hence the
    // Ref.
    return sequence.AppendCall([card = Ref(&card)] {
        if (card)
            card->FlipCard(true);
    });
}

}  // namespace SequenceExtensions
}  // namespace Scrumble
