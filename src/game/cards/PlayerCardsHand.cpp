/*
 * Runs the hand the player plays from and moves card records between the draw pile, the hand and
 * the discard pile. The deck asset lists the records of the run, while the piles and the hand say
 * where they lie, so taking a card out of the run has to change both. A card dropped over the yard
 * is played in PutDown, then discarded or removed; when the last one leaves, a new hand starts,
 * with a countdown in OnFrame as a second chance. OnLateFrame trims the discard pile, adds a lost
 * dog if the deck has too few, and refreshes spacing, shared counters, focus links and looks.
 */
#include "game/cards/PlayerCardsHand.h"

#include <algorithm>
#include <charconv>

#include "audio/AudioPlayHelper.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/interface/Layout.h"
#include "engine/interface/Selectable.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/SceneObject.h"
#include "foundation/chance/WeightedItemExtensions.h"
#include "foundation/reporting/ReportingExtensions.h"
#include "game/cards/Card.h"
#include "game/cards/CardDropZone.h"
#include "game/cards/LostDogTooltip.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/catalogue/ConstantsUI.h"
#include "game/catalogue/DeckAsset.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/common/SharedVariables.h"
#include "game/effects/ParticleManager.h"
#include "game/interface/InputManager.h"
#include "game/interface/UIPanel.h"
#include "game/run/CardToBe.h"
#include "game/run/Player.h"
#include "game/shops/Shop.h"
#include "game/unlocks/Achievements.h"

namespace Scrumble {

using engine::LayoutElement;
using engine::MoveDirection;
using engine::Selectable;
using engine::Sparkle;
using Tamsel::Attempt;

namespace {

// Compared with the deck size after a card was taken out, so going from 8 cards to 7 is enough.
constexpr int kLeanDeck = 7;
constexpr const char* kPetShop = "OpenPetShop";

Player* ThePlayer()
{
    return Scrumble::Instance().Player();
}

Vector3 PositionOf(const Ref<SceneObject>& object)
{
    return object ? object->Position() : Vector3();
}

Selectable* SelectableOf(const Ref<Card>& card)
{
    return card ? card->Object().Get<Selectable>() : nullptr;
}

// Takes only one card, the last in the pile with this ID, and gives null if there is none.
CardDataPtr TakeWithID(std::vector<CardDataPtr>& pile, int id)
{
    const auto found =
        std::find_if(pile.rbegin(), pile.rend(), [id](const CardDataPtr& card) { return card->IDName() == id; });
    if (found == pile.rend())
        return nullptr;
    const CardDataPtr card = *found;
    // A reverse iterator's base() lies one element further on, hence the std::next: for a hit at
    // index 2 of 3, found.base() is the end and std::next(found).base() is index 2. The record was
    // copied first because erasing ends the iterator.
    pile.erase(std::next(found).base());
    return card;
}

/// The player sees that it finds no place. What becomes of it then is for `atEnd`.
Card* ShowRefused(CardDataPtr record, Vector3 start, NonPlayerCardManager::CardCall atEnd = {})
{
    NonPlayerCardManager* mover = NonPlayerCardManager::Instance();
    Card* card = mover->ShowCard(std::move(record), nullptr, start, {}, 1, [atEnd = std::move(atEnd)](Card& shown) {
        // `atEnd` runs while the shown card still exists; only afterwards is the card destroyed.
        // The manager is looked up again because this runs later, when it may be gone.
        if (atEnd)
            atEnd(shown);
        if (NonPlayerCardManager* manager = NonPlayerCardManager::Instance())
            manager->DestroyTemporaryCard(&shown);
    });
    if (!card)
        return nullptr;
    card->NullDrawCardImage = true;
    NonPlayerCardManager::ShowInFront(*card);
    return card;
}

}  // namespace

// With 0 RescueWithLostDog never acts, since a count of dogs can't fall below it. Without a player
// the answer is 1.
int PlayerCardsHand::MINIMUM_DOG_COUNT_IN_DECK()
{
    const Player* player = ThePlayer();
    return player && player->PedigreeMode ? 0 : 1;
}

bool PlayerCardsHand::HandIsFull() const
{
    return ValidHandCount() >= HAND_MAX;
}

void PlayerCardsHand::SetEnableRaycasts(bool enabled)
{
    // Kept as well as applied, because AddCardToHand gives the same state to cards that come
    // later.
    enableRaycasts_ = enabled;
    for (const Ref<Card>& card : cardsInHand)
        if (Selectable* selectable = SelectableOf(card))
            selectable->SetInteractable(enabled);
}

void PlayerCardsHand::OnStart()
{
    layout_ = Object().Get<engine::LinearLayout>();
    // A deck that is already set stays; the player's own is loaded only if there is none.
    if (!BaseDeckAsset)
        if (const Player* player = ThePlayer())
            LoadDeck(player->deckAsset);
}

// -- letting go of a card

void PlayerCardsHand::BeginDrag(Card& card)
{
    HorizontalCardHolder::BeginDrag(card);
    ResetSpacing();
}

// True means that the card was played here. While the game is paused, or if the card was let go of
// elsewhere, nothing is changed and the answer is false.
bool PlayerCardsHand::PutDown(Card& card)
{
    const bool overYard = cardDropZone && card.releasedDropZone == cardDropZone;
    if (Scrumble::Instance().IsPaused() || !overYard)
        return false;
    // Playing can destroy the card, so the Ref is tested again afterwards instead of using `card`.
    // If it has become empty there is nothing left to discard, but the card still counts as put
    // down.
    const Ref<Card> playedCard = &card;
    playedCard->PlayCard();
    if (!playedCard)
        return true;
    FreeFinger(*playedCard);
    const CardDataPtr record = playedCard->Data();
    // These cards leave the run when played and don't reach the discard pile. RemoveCardFromPlay
    // stops at the first place where it finds the card, looking in the hand last, so the hand is
    // cleared by a call of its own.
    if (record->HasTrait("Scissors") || record->HasTrait("Ribbon")) {
        RemoveCardFromPlay(record);
        RemoveCardFromHand(playedCard.Get());
    } else {
        ResolveCardAfterPlay(playedCard.Get());
    }
    return true;
}

void PlayerCardsHand::GoBack(Card& card)
{
    // It would stay a dog in the hand.
    card.releasedDropZone = nullptr;
    // Set here as well as in UpdateLook, which does nothing while the player is in a shop.
    card.NoOffset = false;
    card.SetVisualState(EntityVisualState::Card);
    ResetSpacing();
    HorizontalCardHolder::GoBack(card);
}

void PlayerCardsHand::ResolveCardAfterPlay(Card* card)
{
    if (!card)
        return;
    // Only Fostered cards go on past this. Their listeners are called before the deck loses the
    // record, and the deck is asked first because RemoveCardFromPlay logs an error for a record it
    // can't find there.
    if (!card->Data()->HasTrait(Constants::Traits::Fostered)) {
        AddCardToDiscard(card, this);
        return;
    }
    Attempt("OnFosteredCardRemoved", [&] { GameEvents::OnFosteredCardRemoved(card); });
    // Run Away can have taken it out of the deck while it flew to the yard.
    if (IsInDeckAsset(*card->Data()))
        RemoveCardFromPlay(card->Data());
}

void PlayerCardsHand::RemoveCardFromHand(Card* cardToRemove)
{
    HorizontalCardHolder::RemoveCardFromHand(cardToRemove);
    UpdateNavigation(true);
    // The last card to leave starts the next hand at once. IsPlayedOut is false while a hand is on
    // its way, so cards that leave during that time don't start a second one.
    if (IsPlayedOut())
        StartNewHand();
}

// -- discarding

void PlayerCardsHand::AddCardToDiscard(Card* card, IEventOrigin* origin)
{
    // Somebody else may have sent it off in the same frame.
    if (!card || card->flagAsDestroyed)
        return;
    // Listeners are asked before anything moves. If one of them sets `aborted`, the card stays
    // where it is, with no effect shown and no pile changed.
    const auto event = std::make_shared<CardEvents::DiscardCard>(origin, this, Ref<ICardEntity>(card));
    GameEvents::Post(event);
    if (!event->aborted)
        Discard(card->Data(), card);
}

// Unlike the overload for a Card, this posts no DiscardCard event, so listeners can't abort it. If
// the hand holds an exactly equal card, that one leaves the hand too.
void PlayerCardsHand::AddCardToDiscard(CardDataPtr cardData, IEventOrigin*)
{
    if (!cardData)
        return;
    const auto held = std::ranges::find_if(
        cardsInHand, [&](const Ref<Card>& card) { return card && card->Data()->ExactlyEquals(*cardData); });
    Discard(cardData, held != cardsInHand.end() ? held->Get() : nullptr);
}

void PlayerCardsHand::Discard(const CardDataPtr& record, Card* card)
{
    // Comes before the removal from the hand, while the card still has its place on screen. A
    // record without a card gets its effect at the zero position.
    if (ParticleManager* particles = Scrumble::Instance().Particles())
        particles->SpawnDiscard(1, card ? card->Object().Position() : Vector3());
    if (card)
        RemoveCardFromHand(card);
    // A record that already lies in the discard pile moves to its end instead of being there
    // twice.
    TakeFromPiles(record);
    DiscardPile.push_back(record);
    Attempt("OnAddCardToPlayerDiscard", [&] { GameEvents::OnAddCardToPlayerDiscard(record); });
    AddCardToDeckAsset(record);
}

void PlayerCardsHand::TakeFromPiles(const CardDataPtr& card)
{
    // Compares the pointers and not the contents, so a copy of the card made with Copy() stays
    // where it is.
    std::erase(DrawPile, card);
    std::erase(DiscardPile, card);
}

void PlayerCardsHand::AddSnapshotCardToDiscard(int id)
{
    if (Card* card = nullptr; TryFindCard(id, card)) {
        // Fetched before the card leaves the hand, since the record must outlast it. It is then
        // pushed directly, because Discard would show particles and call the listeners.
        const CardDataPtr record = card->Data();
        RemoveCardFromHand(card);
        DiscardPile.push_back(record);
    }
    if (const CardDataPtr record = TakeWithID(DrawPile, id))
        DiscardPile.push_back(record);
}

// -- drawing and adding

Card* PlayerCardsHand::DrawCard(int drawIndex)
{
    Card* card = HorizontalCardHolder::DrawCard(drawIndex);
    if (card)
        Sonwick::AudioPlayHelper::Play("ui_card_draw_random", Object().Position(), this);
    return card;
}

Card* PlayerCardsHand::DrawCard(CardDataPtr cardToAdd)
{
    return AttemptDraw() ? HorizontalCardHolder::DrawCard(std::move(cardToAdd)) : nullptr;
}

Card* PlayerCardsHand::AddCardToHand(CardDataPtr cardData)
{
    // The caller may get a Card that isn't in the hand: with a manager, a full hand returns the
    // temporary card that shows itself and is discarded when the show ends. Without a manager the
    // record is discarded at once and the result is null.
    if (HandIsFull()) {
        if (!NonPlayerCardManager::Instance()) {
            AddCardToDiscard(std::move(cardData), this);
            return nullptr;
        }
        Vector3 start = NonPlayerCardManager::DeckRevealPositionClose();
        // Lowers x by 3 to 3.5 and y by 0.08 to 3, so that several refused cards seldom start from
        // the same spot.
        start.x += Sparkle::RandomFloat(-3.5f, -3);
        start.y += Sparkle::RandomFloat(-3, -0.08f);
        NonPlayerCardManager::EndEdits(cardData);  // they share its picture, and would take it away too early
        // Must come before the next line, which moves `cardData` away. The promise notes that the
        // record is still to reach the discard pile, and it is kept at the end even if this hand
        // is gone by then.
        const auto promise = Promise::ToCome(cardData, Pile::Discard);
        return ShowRefused(std::move(cardData), start, [self = Ref(this), promise](Card& shown) {
            if (self)
                self->AddCardToDiscard(&shown, self.Get());
            promise->Keep();
        });
    }
    Card* card = HorizontalCardHolder::AddCardToHand(std::move(cardData));
    if (!card)
        return nullptr;
    card->SetHighlightIDs({"CardHand"});
    if (auto* selectable = card->Object().Get<Selectable>())
        selectable->SetInteractable(enableRaycasts_);
    UpdateNavigation(true);
    return card;
}

void PlayerCardsHand::AddCardToDraw(CardDataPtr cardData)
{
    if (!cardData)
        return;
    // Done before the size is checked, so a record gives up its own place first: a pile of 96 that
    // holds it already drops to 95 and takes it back, while a new record finds 96 and is
    // discarded.
    TakeFromPiles(cardData);
    if (int(DrawPile.size()) < DECK_MAX) {
        HorizontalCardHolder::AddCardToDraw(cardData);
        Attempt("OnAddCardToPlayerDeck", [&] { GameEvents::OnAddCardToPlayerDeck(cardData); });
        return;
    }
    // Only a copy is shown. The record itself goes to the discard pile now, without waiting for
    // the end of the show as AddCardToHand does.
    RemoveFromDeckEffect(cardData->Copy(), NonPlayerCardManager::DeckRevealPositionClose());
    AddCardToDiscard(cardData, nullptr);
}

void PlayerCardsHand::RemoveFromDeckEffect(CardDataPtr cardData, Vector3 fromPosition)
{
    if (NonPlayerCardManager::Instance())
        ShowRefused(std::move(cardData), fromPosition);
}

Card* PlayerCardsHand::AddLostDogToHand()
{
    Card* card = AddCardToHand(CardData::ForDog(Scrumble::Instance().RandomInt(1, 11)));
    if (!card)
        return nullptr;
    // With a full hand this is the temporary card, which then gets the tooltip and the start
    // position in the same way.
    card->Object().Add<LostDogTooltip>();
    if (const NonPlayerCardManager* mover = NonPlayerCardManager::Instance())
        card->appearAtPosition = PositionOf(mover->DefaultCardStart);
    return card;
}

// -- taking cards out of the run

void PlayerCardsHand::RemoveCardFromPlay(CardDataPtr cardDataReference, bool)
{
    if (!cardDataReference || !BaseDeckAsset)
        return;
    std::vector<CardDataPtr>& deck = BaseDeckAsset->Cards().Items();
    const auto found = std::find_if(deck.rbegin(), deck.rend(),
                                    [&](const CardDataPtr& card) { return card->ExactlyEquals(*cardDataReference); });
    // Without a match in the deck the piles and the hand stay untouched, which is why TrimPile has
    // to erase such a card itself.
    if (found == deck.rend()) {
        Log::Error("tried to remove " + std::to_string(cardDataReference->IDName()) +
                       " from the deck but a reference to that specific card couldn't be found!",
                   Id());
        return;
    }
    // Copied out before the erase. From here on the deck's own record is used, not the one passed
    // in, which need only be exactly equal to it.
    const CardDataPtr record = *found;
    deck.erase(std::next(found).base());
    NonPlayerCardManager::EndEdits(record);
    if (int(deck.size()) <= kLeanDeck)
        Achievements::Unlock(Achievements::ACH_LEAN_DECK);

    constexpr const char* kColour = "#e03445";
    // Searches the draw pile, the discard pile and then the hand, and stops at the first hit, so
    // one call clears one place. The piles are matched by ID, the hand by exact equality.
    if (TakeWithID(DrawPile, record->IDName())) {
        record->DebugLogCard("Deleted from Draw Pile", kColour);
        return;
    }
    if (TakeWithID(DiscardPile, record->IDName())) {
        record->DebugLogCard("Deleted From Discard Pile ", kColour);
        return;
    }
    const auto held = std::find_if(cardsInHand.rbegin(), cardsInHand.rend(),
                                   [&](const Ref<Card>& card) { return card && card->Data()->ExactlyEquals(*record); });
    if (held != cardsInHand.rend()) {
        RemoveCardFromHand(held->Get());
        record->DebugLogCard("Deleted From Hand ", kColour);
        return;
    }
    // It has left its pile already: a Fostered card that came along with a Pack dog, or one that is sent away.
    Log::Warning(
        "OOPS somehow we have asked to remove a card that exists in the player's deck but not in the hand,draw,or "
        "discard pile!",
        Id());
}

void PlayerCardsHand::TrimPile(std::vector<CardDataPtr>& pile, Vector3 from)
{
    const auto canGo = [](const CardDataPtr& card) { return !card->HasTrait(kPetShop); };
    // A pile of 98 loses two cards. Cards with the kPetShop trait are spared, so the pile may stay
    // too large if nothing else is in it; without the any_of test the loop would then never end,
    // as each pick would be refused.
    while (int(pile.size()) > DECK_MAX && std::ranges::any_of(pile, canGo)) {
        const int index = Scrumble::Instance().RandomInt(0, int(pile.size()));
        const CardDataPtr card = pile[std::size_t(index)];
        if (!canGo(card))
            continue;
        // The size tells whether RemoveCardFromPlay took the card from this very pile. Each
        // accepted pick has to shrink it, or the loop could go on with the same cards.
        const std::size_t before = pile.size();
        RemoveCardFromPlay(card);
        RemoveFromDeckEffect(card, from);
        // The deck doesn't know it, or it lay in another pile too.
        if (pile.size() == before)
            std::erase(pile, card);
    }
}

// Discarded cards whose ID the deck no longer has are dropped. With no deck set there is nothing
// to compare with, and the pile stays as it is.
void PlayerCardsHand::OnDeckAssetUpdate()
{
    HorizontalCardHolder::OnDeckAssetUpdate();
    if (BaseDeckAsset)
        std::erase_if(DiscardPile, [this](const CardDataPtr& card) { return !BaseDeckAsset->ContainsID(*card); });
}

// The discard pile comes first; the base class is asked only if the ID isn't there.
bool PlayerCardsHand::TryFindCardData(int id, CardDataPtr& cardData) const
{
    const auto found =
        std::ranges::find_if(DiscardPile, [id](const CardDataPtr& card) { return card->IDName() == id; });
    if (found == DiscardPile.end())
        return HorizontalCardHolder::TryFindCardData(id, cardData);
    cardData = *found;
    return true;
}

// -- playing a card of the draw pile

std::vector<CardDataPtr> PlayerCardsHand::GetFilteredListFromDrawPile(std::string_view filter) const
{
    int number = 0;  // a size or an id
    const auto [end, error] = std::from_chars(filter.data(), filter.data() + filter.size(), number);
    // The whole text has to be a number: "12" is one, while "12a" and an empty filter are not and
    // are compared with the keywords.
    const bool isNumber = error == std::errc() && end == filter.data() + filter.size();

    std::vector<CardDataPtr> matches;
    for (const CardToBe& card : CardToBe::InDrawPile()) {
        // A card without a dog prefab is left out whatever the filter says.
        if (card->BaseDogPrefab().empty())
            continue;
        bool match;
        // The words "dog" and "trainer" come before numbers and keywords. A number fits in two
        // ways: "3" finds the card with ID 3 and also those whose prefab has size 3.
        if (filter == "dog")
            match = IsDog(&*card);
        else if (filter == "trainer")
            match = IsTrainer(&*card);
        else if (isNumber)
            match = card->IDName() == number || Constants::PrefabToSize(card->BaseDogPrefab()) == number;
        else
            match = std::ranges::find(card->Behaviours(), filter) != card->Behaviours().end();
        if (match)
            matches.push_back(card);
    }
    return matches;
}

Card* PlayerCardsHand::PlayCardFromDeck(std::string_view filter, Vector2 playLocation, IEventOrigin* origin)
{
    if (!AttemptDraw(&DrawPile, origin))
        return nullptr;
    std::vector<CardDataPtr> matches = GetFilteredListFromDrawPile(filter);
    // A filter that finds nothing falls back to any dog. For "dog" itself the same search would
    // only come up empty again.
    if (matches.empty() && filter != "dog")
        matches = GetFilteredListFromDrawPile("dog");
    NonPlayerCardManager* mover = NonPlayerCardManager::Instance();
    if (!AttemptDraw(&matches, origin) || !mover)
        return nullptr;
    const int index = Tamsel::WeightedItemExtensions::Random().Next(0, int(matches.size()));
    return mover->PlayFromPile(matches[std::size_t(index)], Vector3(playLocation), origin);
}

// -- frames

void PlayerCardsHand::OnFrame(float seconds)
{
    if (!Scrumble::Instance().IsActive() || !IsPlayedOut())
        return;
    // Runs down only while the game is active and the hand is played out, and keeps its remainder
    // in between: after 2 of the 3 seconds, the next empty hand waits only 1.
    backupHandCheckCurrent_ -= seconds;
    if (backupHandCheckCurrent_ > 0)
        return;
    backupHandCheckCurrent_ = backupHandCheckTimer_;
    StartNewHand();
}

void PlayerCardsHand::OnLateFrame(float seconds)
{
    const Player* player = ThePlayer();
    if (!player || !player->IsActive())
        return;
    TrimPile(DiscardPile, PositionOf(discardPileTransform));
    RescueWithLostDog();
    HorizontalCardHolder::OnLateFrame(seconds);

    // The layout is rebuilt only when the spacing for this number of cards differs from the
    // current one, not on each frame.
    if (const float spacing = Constants::UI::PlayerCardSpacing(HandCount()); layout_ && layout_->spacing != spacing) {
        layout_->spacing = spacing;
        RebuildLayout();
    }
    // Written after trimming and the lost dog, so that the counters show the piles as this frame
    // leaves them.
    SharedVariables::Int("discardedCards") = int(DiscardPile.size());
    SharedVariables::Int("cardsInDeck") = int(DrawPile.size());
    UpdateNavigation(false);
    for (const Ref<Card>& card : cardsInHand)
        if (card)
            UpdateLook(*card);
}

// Counts the dogs in the deck, not in the hand. This runs every late frame, so `lostDog_` is
// remembered to keep a second dog from coming while the first still exists.
void PlayerCardsHand::RescueWithLostDog()
{
    if (!BaseDeckAsset)
        return;
    const auto dogs =
        std::ranges::count_if(BaseDeckAsset->Cards(), [](const CardDataPtr& card) { return IsDog(card.get()); });
    // With a full hand the dog is still on its way to the discard pile.
    if (dogs < MINIMUM_DOG_COUNT_IN_DECK() && (!lostDog_ || lostDog_->IsDestroyed()))
        lostDog_ = AddLostDogToHand();
}

void PlayerCardsHand::UpdateLook(Card& card)
{
    const Player* player = ThePlayer();
    if (!player || player->InShop())
        return;
    // Over the yard the card is the dog itself, held by its middle.
    const bool overYard = card.DraggingOverDropZone() || (cardDropZone && card.releasedDropZone == cardDropZone);
    card.NoOffset = overYard;
    card.SetVisualState(overYard ? EntityVisualState::Yard : EntityVisualState::Card);
}

// -- layout and focus

void PlayerCardsHand::CardPointerEnter(Card& card)
{
    HorizontalCardHolder::CardPointerEnter(card);
    const auto found = std::ranges::find_if(cardsInHand, [&](const Ref<Card>& other) { return other.Get() == &card; });
    const float gap = Constants::UI::PlayerCardSpacerSize(HandCount());
    // The last card has nothing to its right, so it opens no gap. The test for the end comes first
    // because `found + 1` is valid only for a card that was found.
    if (found == cardsInHand.end() || found + 1 == cardsInHand.end() || gap <= 0 || !spacerRight)
        return;
    // The cards up to this one stay where they are.
    for (auto other = cardsInHand.begin(); other <= found; ++other) {
        SceneObject* slot = *other ? (*other)->Object().Parent() : nullptr;
        if (!slot || !slot->Rect())
            continue;
        auto& element = slot->GetOrAdd<LayoutElement>();
        element.minimum.x = element.preferred.x = slot->Rect()->Width();
    }
    if (const SceneObject* slot = card.Object().Parent(); slot && slot->Parent() == spacerRight->Parent()) {
        // Moving the spacer from before the slot shifts the slot down by one. With the spacer at 1
        // and the slot at 4, place 4 is right behind the slot, now at 3; with the spacer at 6 it
        // is 4 + 1 = 5.
        const int place = slot->SiblingIndex() + (spacerRight->SiblingIndex() < slot->SiblingIndex() ? 0 : 1);
        spacerRight->SetSiblingIndex(std::min(place, slot->Parent()->ChildCount() - 1));
    }
    spacerRight->SetActive(true);
    spacerRight->GetOrAdd<LayoutElement>().preferred.x = gap;
}

void PlayerCardsHand::CardPointerExit(Card& card)
{
    HorizontalCardHolder::CardPointerExit(card);
    ResetSpacing();
}

// Undoes what CardPointerEnter did: closes the gap and frees the slots whose width was pinned.
// Slots are reset even if there is no spacer.
void PlayerCardsHand::ResetSpacing()
{
    if (spacerRight) {
        spacerRight->GetOrAdd<LayoutElement>().preferred.x = 0;
        spacerRight->SetActive(false);
    }
    for (const Ref<Card>& card : cardsInHand) {
        SceneObject* slot = card ? card->Object().Parent() : nullptr;
        if (!slot)
            continue;
        auto& element = slot->GetOrAdd<LayoutElement>();
        element.minimum.x = 0;
        element.preferred.x = Constants::UI::CardLayoutDefaultWidth;
    }
}

void PlayerCardsHand::Swap(int index)
{
    HorizontalCardHolder::Swap(index);
    // Forced, because a swap changes the neighbours but not the number of cards, which is all that
    // an unforced update looks at.
    UpdateNavigation(true);
}

void PlayerCardsHand::UpdateNavigation(bool force)
{
    const int count = HandCount();
    if (count == lastNavigationCardCount_ && !force)
        return;
    lastNavigationCardCount_ = count;
    // Stops before front() and back(), which an empty vector doesn't allow. The count is stored
    // already, so the next card triggers an update.
    if (count == 0)
        return;
    const auto link = [](Selectable* from, MoveDirection direction, Selectable* to) {
        if (from)
            from->neighbours[std::size_t(direction)] = to;
    };
    link(leftSelectable.Get(), MoveDirection::Right, SelectableOf(cardsInHand.front()));
    link(rightSelectable.Get(), MoveDirection::Left, SelectableOf(cardsInHand.back()));
    for (int i = 0; i < count; ++i) {
        Selectable* own = SelectableOf(cardsInHand[std::size_t(i)]);
        if (!own)
            continue;
        own->navigation = Selectable::Navigation::Explicit;
        // The ends are joined in a ring: of 5 cards, the first has (0 + 5 - 1) % 5 = 4 on its left
        // and the last has (4 + 1) % 5 = 0 on its right. Adding `count` keeps the index from going
        // negative, and a single card is its own neighbour.
        link(own, MoveDirection::Left, SelectableOf(cardsInHand[std::size_t((i + count - 1) % count)]));
        link(own, MoveDirection::Right, SelectableOf(cardsInHand[std::size_t((i + 1) % count)]));
    }
}

bool PlayerCardsHand::SetAsInputTarget()
{
    InputManager* input = InputManager::Instance();
    // A new hand may be dealt while something lies over it.
    if (!input || GameEvents::ActiveShop.Current() || UIPanel::ActivePanel())
        return false;
    // A pointer that already rests on a card of this hand is left there, unless that card is
    // leaving.
    if (const Card* hovered = input->HoveredComponent<Card>(); InHand(hovered) && !hovered->isLeaving)
        return false;
    // The one that falls into the yard or flies off just now is as good as gone.
    const auto first = std::ranges::find_if(
        cardsInHand, [](const Ref<Card>& card) { return card && !card->releasedDropZone && card->VerifyMove(); });
    // False if no card is fit to be chosen; the test for the end keeps it from being dereferenced.
    return first != cardsInHand.end() && input->MovePointerTo(&(*first)->Object());
}

}  // namespace Scrumble
