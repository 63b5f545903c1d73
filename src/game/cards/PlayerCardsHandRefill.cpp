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

/// Set for as long as a task runs, whichever way it ends.
class Flag {
public:
    explicit Flag(bool& flag) : flag_(flag) { flag_ = true; }
    ~Flag() { flag_ = false; }
    Flag(const Flag&) = delete;

private:
    bool& flag_;
};

bool IsJostlingAfterFinalHand()
{
    const Player* player = Scrumble::Instance().Player();
    const GoalManager* goals = GoalManager::Instance();
    return player && player->IsJostling() && goals && goals->finalHandPlayed();
}

}  // namespace

void HandToCome::Describe(Fields& f)
{
    f("cards", cards)("isCounted", isCounted);
}

void PlayerCardsHand::StartNewHand(HandToCome hand)
{
    if (IsDestroyed() || Object().GetScene().IsClosing())
        return;
    cardsToCome_ = hand.cards;
    beforeNewHand_ = std::make_shared<CardEvents::BeforeNewHand>(this);
    beforeNewHand_->incrementHandCount = hand.isCounted;
    NewHand();
}

HandToCome PlayerCardsHand::ToCome() const
{
    return {awaitingNewHand_ ? cardsToCome_ : 0, !beforeNewHand_ || beforeNewHand_->incrementHandCount};
}

Task<void> PlayerCardsHand::NewHand()
{
    const Flag awaiting(awaitingNewHand_);
    co_await AwaitNewHand(newRoundDrawDelay);
}

Task<void> PlayerCardsHand::AwaitNewHand(float delay)
{
    for (float settle = 3 * Time::Delta(); settle > 0;) {
        settle -= Time::Delta();
        if (settle > 0)
            co_await GameEvents::GameplayYield();
    }

    Log::Info("AwaitNewHand - waiting for jostling");
    if (Constants::Prototype::PlayerDrawWaitForJostling)
        for (float elapsed = 0; elapsed < kLongestJostling && IsJostlingAfterFinalHand(); elapsed += Time::Delta())
            co_await GameEvents::GameplayYield();

    Log::Info("AwaitNewHand - waiting for panels");
    while (Constants::Prototype::PlayerDrawWaitForPanels && Scrumble::Instance().IsPaused())
        co_await GameEvents::GameplayYield();

    Log::Info("AwaitNewHand - waiting for delay");
    while ((delay -= Time::Delta()) > 0)
        co_await GameEvents::GameplayYield();

    if (cardsToCome_ == HandToCome::kAll) {
        Log::Info("AwaitNewHand - waiting for BeforeNewHand event");
        try {
            co_await GameEvents::Post(beforeNewHand_);
        } catch (const Cancelled&) {
            throw;
        } catch (...) {
            ReportingExtensions::LogCurrentException("BeforeNewHand");
        }
        cardsToCome_ = handSize;
    }

    Log::Info("AwaitNewHand - drawing card amount " + std::to_string(cardsToCome_));
    co_await DrawCardAmount(cardsToCome_);
}

Task<void> PlayerCardsHand::DrawCardAmount(int amount)
{
    cardsToCome_ = amount;
    for (int failures = 0; cardsToCome_ > 0 && failures < kMostFailures && !HandIsFull();) {
        ++failures;
        try {
            if (!AttemptDraw()) {
                Log::Info("DrawCardAmount - waiting for deck shuffle");
                co_await AwaitDeckShuffle();
                // A panel that opened meanwhile shows the pile: nothing leaves it under the player's finger.
                while (Scrumble::Instance().IsPaused())
                    co_await GameEvents::GameplayYield();
            }
            Log::Info("DrawCardAmount - drawing card");
            DrawCard(-1);
            --cardsToCome_;
            failures = 0;
        } catch (const Cancelled&) {
            throw;
        } catch (...) {
            ReportingExtensions::LogCurrentException("DrawCardAmount");
        }
    }
    Log::Info("DrawCardAmount - card amount drawn");
    CountHand();
}

Task<void> PlayerCardsHand::DrawToHandSize()
{
    const Flag awaiting(awaitingNewHand_);
    const int target = BaseDeckAsset ? std::min(handSize, BaseDeckAsset->Cards().Count()) : handSize;
    // Cards of the deck may be elsewhere, so that no shuffle brings enough of them.
    for (int failures = 0; HandCount() < target && !HandIsFull() && failures < kMostFailures;) {
        cardsToCome_ = target - HandCount();
        if (!AttemptDraw()) {
            co_await AwaitDeckShuffle();
            while (Scrumble::Instance().IsPaused())
                co_await GameEvents::GameplayYield();
        }
        failures = DrawCard(-1) ? 0 : failures + 1;
    }
    CountHand();
}

void PlayerCardsHand::CountHand()
{
    Attempt("OnPlayerHandDrawn", [&] { GameEvents::OnPlayerHandDrawn(); });
    if (!beforeNewHand_)
        beforeNewHand_ = std::make_shared<CardEvents::BeforeNewHand>(this);
    if (Player* player = Scrumble::Instance().Player())
        player->Stats().OnHandDrawn(beforeNewHand_->incrementHandCount);
    beforeNewHand_->incrementHandCount = true;
    SetAsInputTarget();
}

void PlayerCardsHand::TakeStraysBack()
{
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
    if (shuffling_) {
        while (shuffling_)
            co_await GameEvents::GameplayYield();
        co_return;
    }
    const Flag shuffling(shuffling_);
    if (ParticleManager* particles = Scrumble::Instance().Particles())
        particles->SpawnShuffle(int(DiscardPile.size()),
                                discardPileTransform ? discardPileTransform->Position() : Vector3());
    DrawPile.insert(DrawPile.end(), DiscardPile.begin(), DiscardPile.end());
    DiscardPile.clear();
    TakeStraysBack();
    TrimPile(DrawPile, NonPlayerCardManager::DeckRevealPositionClose());
    Attempt("OnPlayerDeckShuffle", [&] { GameEvents::OnPlayerDeckShuffle(); });
    for (float left = kShuffleSeconds; (left -= Time::Delta()) > 0;)
        co_await GameEvents::GameplayYield();
}

}  // namespace Scrumble
