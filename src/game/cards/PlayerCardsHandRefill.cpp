// How the player's hand refills itself, and how the discarded cards come back.
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/json/Fields.h"
#include "engine/objects/World.h"
#include "foundation/reporting/ReportingExtensions.h"
#include "game/cards/Card.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/DeckAsset.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/effects/ParticleManager.h"
#include "game/run/GoalManager.h"
#include "game/run/Player.h"

namespace Scrumble {

using engine::Cancelled;
using engine::Time;
using Tamsel::Attempt;
using Tamsel::ReportingExtensions;

namespace {

constexpr float kLongestJostling = 2;
constexpr float kShuffleSeconds = 1;
constexpr int kMostFailures = 3;  ///< draws in a row that bring no card

/// A whole number of frames.
Task<void> Pass(float seconds)
{
    // The current frame is taken off before the first wait, so a time no longer than one frame
    // returns without yielding. With frames of 0.25 s, Pass(1) goes 0.75, 0.5, 0.25, each with a
    // yield, and ends at 0.
    while ((seconds -= Time::Delta()) > 0)
        co_await GameEvents::GameplayYield();
}

bool IsJostlingAfterFinalHand()
{
    // A missing player or goal manager counts as not jostling, so the wait in AwaitNewHand ends
    // instead of hanging on it.
    const Player* player = Scrumble::Instance().Player();
    const GoalManager* goals = GoalManager::Instance();
    return player && player->IsJostling() && goals && goals->finalHandPlayed();
}

}  // namespace

// -- the hand to come

void HandToCome::Describe(Fields& f)
{
    f("cards", cards)("isCounted", incrementHandCount)("isShuffled", isShuffled);
}

HandToCome PlayerCardsHand::ToCome() const
{
    // The record belongs to the refill that is under way, and toCome_ only watches it. Once that
    // refill has ended the lock fails and a default HandToCome is returned; otherwise the caller
    // gets a copy.
    const auto hand = toCome_.lock();
    return hand ? HandToCome(*hand) : HandToCome();
}

PlayerCardsHand::Expected PlayerCardsHand::Expect(HandToCome hand)
{
    // The caller has to keep the returned pointer for as long as it draws, since nothing here owns
    // the record. A later call replaces what ToCome reports, while the earlier refill goes on with
    // its own record.
    const auto expected = std::make_shared<CardEvents::BeforeNewHand>(this, hand);
    toCome_ = expected;
    return expected;
}

void PlayerCardsHand::StartNewHand()
{
    if (!IsDestroyed() && !Object().GetScene().IsClosing())
        AwaitNewHand(newRoundDrawDelay);
}

Task<void> PlayerCardsHand::ContinueHand(HandToCome saved)
{
    // Zero saved cards mean that no draw was owed, and then an empty task comes back. A player who
    // is out of cards would be stuck with that, so a whole new hand is asked for instead.
    if (saved.cards == 0 && OutOfCards())
        saved.cards = HandToCome::kAll;
    return saved.cards != 0 ? AwaitNewHand(newRoundDrawDelay, saved) : Task<void>();
}

Task<void> PlayerCardsHand::AwaitNewHand(float delay, HandToCome hand)
{
    // Registered ahead of the waits below, so that ToCome can tell of this hand while it is still
    // held up.
    const Expected toCome = Expect(hand);
    co_await Pass(3 * Time::Delta());

    Log::Info("AwaitNewHand - waiting for jostling");
    // Capped by kLongestJostling: a player who is still jostling after two seconds no longer holds
    // up the hand. The wait for panels below has no such limit.
    if (Constants::Prototype::PlayerDrawWaitForJostling)
        for (float elapsed = 0; elapsed < kLongestJostling && IsJostlingAfterFinalHand(); elapsed += Time::Delta())
            co_await GameEvents::GameplayYield();

    Log::Info("AwaitNewHand - waiting for panels");
    while (Constants::Prototype::PlayerDrawWaitForPanels && Scrumble::Instance().IsPaused())
        co_await GameEvents::GameplayYield();

    Log::Info("AwaitNewHand - waiting for delay");
    co_await Pass(delay);

    // kAll stays in the record until the event is over, and handSize is read only then. A handler
    // that changes handSize therefore changes this draw, while a number it writes into cards is
    // overwritten.
    if (toCome->cards == HandToCome::kAll) {
        Log::Info("AwaitNewHand - waiting for BeforeNewHand event");
        try {
            co_await GameEvents::Post(toCome);
        } catch (const Cancelled&) {
            // Cancelling has to end the whole refill, so it is passed on. Other exceptions are
            // logged and the hand is dealt all the same.
            throw;
        } catch (...) {
            ReportingExtensions::LogCurrentException("BeforeNewHand");
        }
        toCome->cards = handSize;
    }

    Log::Info("AwaitNewHand - drawing card amount " + std::to_string(toCome->cards));
    co_await Deal(toCome);
}

Task<void> PlayerCardsHand::DrawCardAmount(int amount)
{
    // This record does not go through Expect, so ToCome says nothing about it, and none of the
    // waits of AwaitNewHand apply.
    return Deal(std::make_shared<CardEvents::BeforeNewHand>(this, HandToCome{amount}));
}

Task<void> PlayerCardsHand::Deal(Expected hand)
{
    for (int failures = 0; hand->cards > 0 && failures < kMostFailures && !HandIsFull();) {
        // Raised before the draw, so that a draw that throws has already been counted. The third
        // throw in a row ends the loop, and CountHand still runs.
        ++failures;
        try {
            co_await DrawNext(hand);
            --hand->cards;
            failures = 0;
        } catch (const Cancelled&) {
            throw;
        } catch (...) {
            ReportingExtensions::LogCurrentException("DrawCardAmount");
        }
    }
    Log::Info("DrawCardAmount - card amount drawn");
    CountHand(*hand);
}

Task<void> PlayerCardsHand::DrawToHandSize()
{
    const Expected hand = Expect({});
    // A deck smaller than the hand sets the goal: with a handSize of 8 and 5 cards in the deck, 5
    // are enough.
    const int target = BaseDeckAsset ? std::min(handSize, BaseDeckAsset->Cards().Count()) : handSize;
    // Cards of the deck may be elsewhere, so that no shuffle brings enough of them.
    for (int failures = 0; failures < kMostFailures && !HandIsFull();) {
        // Worked out anew from the hand in each round, so cards that come or go during a shuffle
        // are taken into account.
        hand->cards = target - HandCount();
        if (hand->cards <= 0)
            break;
        failures = co_await DrawNext(hand) ? 0 : failures + 1;
    }
    CountHand(*hand);
}

Task<bool> PlayerCardsHand::DrawNext(Expected hand)
{
    if (!hand->isShuffled && !AttemptDraw()) {
        // Set before the wait because Describe saves it: a hand saved during the shuffle and
        // continued later draws at once instead of shuffling again. It is cleared before the draw,
        // so the next card can ask for a shuffle of its own.
        hand->isShuffled = true;
        Log::Info("DrawCardAmount - waiting for deck shuffle");
        co_await AwaitDeckShuffle();
        // A panel that opened meanwhile shows the pile: nothing leaves it under the player's finger.
        while (Scrumble::Instance().IsPaused())
            co_await GameEvents::GameplayYield();
    }
    hand->isShuffled = false;
    Log::Info("DrawCardAmount - drawing card");
    co_return DrawCard(-1) != nullptr;
}

void PlayerCardsHand::CountHand(const HandToCome& hand)
{
    Attempt("OnPlayerHandDrawn", [&] { GameEvents::OnPlayerHandDrawn(); });
    if (Player* player = Scrumble::Instance().Player())
        player->Stats().OnHandDrawn(hand.incrementHandCount);
    SetAsInputTarget();
}

// -- the discarded cards

void PlayerCardsHand::TakeStraysBack()
{
    // Without the mover, a card in flight could not be told from a lost one and would end up in
    // the game twice, so nothing is taken back then.
    const NonPlayerCardManager* mover = NonPlayerCardManager::Instance();
    if (!BaseDeckAsset || !mover)
        return;
    for (const CardDataPtr& card : BaseDeckAsset->Cards()) {
        CardDataPtr here;
        Card* flying = nullptr;
        const auto isIt = [&](const Card& other) { return other.Data()->IDMatches(*card); };
        if (TryFindCardData(card->IDName(), here) || mover->TryFindTemporaryCard(isIt, flying))
            continue;
        Log::Warning(std::to_string(card->IDName()) + " was in no pile", Id());
        DrawPile.push_back(card);
    }
}

Task<void> PlayerCardsHand::AwaitDeckShuffle()
{
    // A second caller waits for the shuffle that is running and starts none, as the piles are
    // merged already.
    if (shuffling_) {
        while (shuffling_)
            co_await GameEvents::GameplayYield();
        co_return;
    }
    // Held until the coroutine ends, also by an exception, so those waiting above are let go in
    // any case.
    const Switch::Holder shuffling = shuffling_.Hold();
    if (ParticleManager* particles = Scrumble::Instance().Particles())
        particles->SpawnShuffle(int(DiscardPile.size()),
                                discardPileTransform ? discardPileTransform->Position() : Vector3());
    // The strays are looked for only after the discards have moved, and the event comes when the
    // draw pile is complete.
    DrawPile.insert(DrawPile.end(), DiscardPile.begin(), DiscardPile.end());
    DiscardPile.clear();
    TakeStraysBack();
    TrimPile(DrawPile, NonPlayerCardManager::DeckRevealPositionClose());
    Attempt("OnPlayerDeckShuffle", [&] { GameEvents::OnPlayerDeckShuffle(); });
    // The piles are done by now; this second only holds back the draw that asked for the shuffle.
    co_await Pass(kShuffleSeconds);
}

}  // namespace Scrumble
