#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "game/cards/HorizontalCardHolder.h"
#include "game/catalogue/CardEvents.h"
#include "game/catalogue/Switch.h"
#include "game/interface/IRaycaster.h"

namespace engine {
class LayoutElement;
class LinearLayout;
class Selectable;
}  // namespace engine

namespace Scrumble {

/// The hand that the player plays from, with the run's draw and discard piles. Reach it as `Player::cardHolder`.
///
/// A card let go of over the yard is played, then discarded or taken out of the run. An empty hand refills itself, and
/// an empty draw pile takes the discarded cards back.
class PlayerCardsHand : public HorizontalCardHolder, public IRaycaster {
public:
    static constexpr int HAND_MAX = 9;
    static constexpr int DECK_MAX = 96;  ///< of the draw pile, and of the discard pile
    /// Below it the player gets a lost dog.
    static int MINIMUM_DOG_COUNT_IN_DECK();

    // -- set by the scene
    Ref<SceneObject> discardPileTransform;
    Ref<SceneObject> spacerRight;  ///< opens a gap beside a hovered card
    float newRoundDrawDelay = 1;
    Ref<engine::Selectable> leftSelectable, rightSelectable;

    std::vector<CardDataPtr> DiscardPile;

    bool HandIsFull() const override;
    bool EnableRaycasts() const override { return enableRaycasts_; }
    bool IsLocked() const override { return !enableRaycasts_; }
    void SetEnableRaycasts(bool enabled) override;

    // -- drawing. Both wait for a shuffle when the draw pile runs dry, then count and announce the new hand.
    Task<void> DrawToHandSize() override;
    Task<void> DrawCardAmount(int amount) override;
    Card* DrawCard(int drawIndex) override;
    Card* DrawCard(CardDataPtr cardToAdd) override;
    /// A new hand: lets the yard settle and panels close, asks the listeners of `BeforeNewHand`, then draws.
    Task<void> AwaitNewHand(float delay, HandToCome hand = {HandToCome::kAll});
    /// Puts the discarded cards back into the draw pile, or waits for the shuffle that is running.
    Task<void> AwaitDeckShuffle();

    // -- adding
    /// Into a full hand the card only shows itself, and is discarded.
    Card* AddCardToHand(CardDataPtr cardData) override;
    void AddCardToDraw(CardDataPtr cardData) override;
    void AddCardToDiscard(Card* card, Tamsel::IEventOrigin* origin) override;
    void AddCardToDiscard(CardDataPtr cardData, Tamsel::IEventOrigin* origin) override;
    /// For a saved run: moves a card of the hand or the draw pile to the discarded ones without a word.
    void AddSnapshotCardToDiscard(int id);
    Card* AddLostDogToHand();

    bool IsAwaitingNewHand() const { return !toCome_.expired(); }
    /// No cards if the hand is there.
    HandToCome ToCome() const;
    /// For a saved run: draws what was still to come.
    Task<void> ContinueHand(HandToCome saved);

    // -- playing and removing
    void RemoveCardFromHand(Card* cardToRemove) override;
    /// Takes a card out of the run, wherever it is; nobody reads `FromEverywhere`.
    void RemoveCardFromPlay(CardDataPtr cardDataReference, bool FromEverywhere = false);
    /// After it was played: discards it, or takes it out of the run if it was only fostered.
    void ResolveCardAfterPlay(Card* card);
    /// Throws a card of the draw pile into the yard: "dog", "trainer", an id, a size or a keyword.
    Card* PlayCardFromDeck(std::string_view filter, Vector2 playLocation, Tamsel::IEventOrigin* origin);

    bool TryFindCardData(int id, CardDataPtr& cardData) const override;
    bool SetAsInputTarget() override;
    void UpdateLook(Card& card) override;

protected:
    void OnStart() override;
    void OnFrame(float seconds) override;
    void OnLateFrame(float seconds) override;
    void OnDeckAssetUpdate() override;
    void BeginDrag(Card& card) override;
    bool PutDown(Card& card) override;
    void GoBack(Card& card) override;
    void CardPointerEnter(Card& card) override;
    void CardPointerExit(Card& card) override;
    void Swap(int index) override;

private:
    /// Held by the routine that draws it.
    using Expected = std::shared_ptr<CardEvents::BeforeNewHand>;
    Expected Expect(HandToCome hand);
    void StartNewHand();
    Task<void> Deal(Expected hand);
    /// After a shuffle, if it takes one; false if no card comes even so.
    Task<bool> DrawNext(Expected hand);
    void CountHand(const HandToCome& hand);
    /// No card is left, and no new hand is on its way.
    bool IsPlayedOut() const { return OutOfCards() && !IsAwaitingNewHand(); }
    /// Before it is put into one of them: no card lies anywhere twice.
    void TakeFromPiles(const CardDataPtr& card);
    /// The card that shows it may be none.
    void Discard(const CardDataPtr& record, Card* card);
    /// Whatever effects did to them: what the deck has comes back with the next shuffle.
    void TakeStraysBack();
    /// Takes random cards out of the run until the pile is no longer too large.
    void TrimPile(std::vector<CardDataPtr>& pile, Vector3 from);
    void RescueWithLostDog();
    void RemoveFromDeckEffect(CardDataPtr cardData, Vector3 fromPosition);
    std::vector<CardDataPtr> GetFilteredListFromDrawPile(std::string_view filter) const;
    void ResetSpacing();
    void UpdateNavigation(bool force);

    bool enableRaycasts_ = true;
    Ref<engine::LinearLayout> layout_;
    int lastNavigationCardCount_ = 0;
    float backupHandCheckTimer_ = 3;
    float backupHandCheckCurrent_ = 3;
    std::weak_ptr<CardEvents::BeforeNewHand> toCome_;
    Switch shuffling_;
    Ref<Card> lostDog_;
};

}  // namespace Scrumble
