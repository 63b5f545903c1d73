/*
 * Counts what happens in a run and passes on what the player discovers, driven by game events.
 * OnGameStarted ends the previous subscriptions, attaches listeners for the new player and then
 * sets the totals to 0. From then on the listeners raise the shared counters, send the unlock IDs
 * of cards and dogs to the settings, and hand the player the keywords of cards that join his rows.
 * Describe ties the same counters to the saved file, so a saved run has to be read after
 * OnGameStarted, or the zeros would replace its values.
 */
#include "game/run/PlayerStats.h"

#include <algorithm>

#include "engine/json/Fields.h"
#include "game/cards/Card.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/cards/TagHand.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/CardEvents.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/catalogue/Constants.h"
#include "game/common/Settings.h"
#include "game/common/SharedVariables.h"
#include "game/rules/Challenge.h"
#include "game/run/GoalManager.h"
#include "game/run/Player.h"
#include "game/shops/Shop.h"
#include "game/yard/Dog.h"
#include "game/yard/Spawning.h"
#include "game/yard/traits/DogKeyword.h"

namespace Scrumble {

namespace {

// No run comes that far; a damaged file does, and whoever counts on would leave the numbers that there are.
constexpr int kMost = 100'000'000, kMostGoals = 10'000;

void AddUnlock(const std::string& id)
{
    // Without settings the discovery is dropped, and the run goes on.
    if (SettingsAsset* settings = Settings::Instance())
        settings->AddUnlock(id);
}

/// Each pack has dogs of its own.
void AddDog(const ICardEntity& card, const std::string& pack)
{
    // Size and pack must both match, so the same card unlocks a different dog under another art
    // group. Where the pack has no dog of that size, nothing is unlocked.
    const auto* dog = Constants::FindOfType<DogKeyword>(
        [&](const DogKeyword& one) { return one.Size() == card.Size() && one.Group() == pack; });
    if (dog)
        AddUnlock(dog->UnlockID());
}

}  // namespace

// The references are bound here for the life of the object. A new run therefore writes new values
// into the same cells instead of replacing them.
PlayerStats::PlayerStats()
    : money(SharedVariables::Int("money")),
      score(SharedVariables::Int("score")),
      handsPlayed(SharedVariables::Int("handsPlayed")),
      currentPointsTarget(SharedVariables::Int("currentPointsTarget")),
      largestDog(SharedVariables::Int("largestDog")),
      totalCardsBought(SharedVariables::Int("totalCardsBought")),
      totalDogsPlayed(SharedVariables::Int("totalDogsPlayed")),
      totalDogsMerged(SharedVariables::Int("totalDogsMerged")),
      totalGoalsFailed(SharedVariables::Int("totalGoalsFailed")),
      totalGoalsFinished(SharedVariables::Int("totalGoalsFinished")),
      totalHandsPlayed(SharedVariables::Int("totalHandsPlayed"))
{
}

// The listeners hold this object's address, so they must end before its members are gone.
PlayerStats::~PlayerStats()
{
    Dispose();
}

void PlayerStats::OnGameStarted(Player& player)
{
    // Listeners left over from an earlier run would count each event twice.
    Dispose();
    // Set before the first listener is attached, because OnCardSeen takes the art group from the
    // player.
    player_ = &player;
    const auto keep = [this](engine::Subscription subscription) { subscriptions_.push_back(std::move(subscription)); };

    keep(GameEvents::OnCardPlayed.AddListener([this](const Ref<Card>& card) {
        totalDogsPlayed += 1;
        OnCardSeen(card.Get());
    }));
    keep(GameEvents::OnMerge.AddListener([this](const MergeEventPtr&) { totalDogsMerged += 1; }));
    keep(GameEvents::OnPunished.Add([this] { totalGoalsFailed += 1; }));
    keep(GameEvents::OnPlayerPurchased.AddListener([this](const auto&) { totalCardsBought += 1; }));
    // Player::GoalIndex() reads this total, so the increment also moves the run to its next goal:
    // with 2 finished, CurrentGoal() asks for the points of index 2.
    keep(GameEvents::AddListener<GoalManager::RewardEvent>([this](GoalManager::RewardEvent&) {
        totalGoalsFinished += 1;
        return ListenerResponse::Continue;
    }));
    // Cards are also added to rows that aren't the player's; those bring him no keywords.
    keep(GameEvents::AddListener<CardEvents::AddCard>([this](CardEvents::AddCard& event) {
        if (event.card && IsPlayers(event.cardHolder.Get()))
            OnCardAddedToDeck(*event.card);
        return ListenerResponse::Continue;
    }));
    keep(GameEvents::AddListener<CardEvents::DrawSuccess>([this](CardEvents::DrawSuccess& event) {
        if (event.card && IsPlayers(event.cardHolder.Get()))
            OnCardAddedToDeck(*event.card);
        return ListenerResponse::Continue;
    }));

    // Shared by the opening of a shop and its rerolls, so an offer counts as seen even if it is
    // never bought. The shop may be null.
    const auto seeOffers = [this](const Ref<Shop>& shop) {
        if (shop)
            for (const Ref<Card>& card : shop->cardsInHand)
                OnCardSeen(card.Get());
    };
    keep(GameEvents::ActiveShop.AddListener(seeOffers));
    keep(GameEvents::OnRerollShop.AddListener(seeOffers));
    keep(GameEvents::AddListener<Spawning::SpawnEvent>([this](Spawning::SpawnEvent& event) {
        OnDogSeen(event.Entity.Get());
        return ListenerResponse::Continue;
    }));
    // A continued challenge was counted when it was first revealed, so it adds 0 here. The card is
    // still noted as seen.
    keep(GameEvents::AddListener<Challenge::Events::ChallengeRevealed>([this](auto& event) {
        OnCardSeen(event.card.Get());
        ChallengesPlayed += event.isContinued ? 0 : 1;
        return ListenerResponse::Continue;
    }));
    keep(GameEvents::OnDogPromoted.AddListener([this](const Ref<Dog>& dog) { OnDogSeen(dog.Get()); }));

    // The starting deck consists of records, not cards on the table, so OnCardSeen can't take them
    // and their unlocks are added directly.
    for (const CardDataPtr& card : player.Deck()) {
        AddUnlock(card->UnlockID());
        AddDog(*card, player.activeGroup);
    }

    // Money, score, hands played and the points target are not among these totals and keep their
    // values here.
    for (Shared<int>* total : {&largestDog, &totalCardsBought, &totalDogsPlayed, &totalDogsMerged, &totalGoalsFailed,
                               &totalGoalsFinished, &totalHandsPlayed})
        *total = 0;
    ChallengesPlayed = KingsPlayed = 0;
}

// The two counts may drift apart: three hands, one of them drawn without the increment, add 2 to
// handsPlayed and 3 to totalHandsPlayed.
void PlayerStats::OnHandDrawn(bool incrementHandsPlayed)
{
    if (incrementHandsPlayed)
        handsPlayed += 1;
    totalHandsPlayed += 1;
}

// May be called repeatedly, since the list is empty after the first call. Counters and player stay
// as they are.
void PlayerStats::Dispose()
{
    for (engine::Subscription& subscription : subscriptions_)
        subscription.End();
    subscriptions_.clear();
}

// The null check comes first because a missing row would otherwise equal a holder that the player
// doesn't have yet.
bool PlayerStats::IsPlayers(const HorizontalCardHolder* row) const
{
    return row && player_ && (player_->cardHolder.Get() == row || player_->tagHolder.Get() == row);
}

void PlayerStats::OnCardSeen(Card* card)
{
    if (!card)
        return;
    // One card can carry several unlockable components, and each is recorded under its own ID.
    for (const IUnlockable* component : card->Object().GetAll<IUnlockable>()) {
        // A Dog Tag is discovered with its group, not by being offered.
        const std::string id = component->UnlockID();
        if (!id.starts_with("dogtag."))
            AddUnlock(id);
    }
    AddDog(*card, player_->activeGroup);
}

void PlayerStats::OnCardAddedToDeck(const ICardEntity& card)
{
    const CardDataPtr record = card.EntityData();
    if (!record || !player_)
        return;
    // Behaviours without a registered component have no keywords to give and are skipped.
    for (const std::string& keyword : record->Behaviours())
        if (const CardComponentData* component = Constants::GetComponent(keyword))
            player_->AddKeywords(component->keywords);
}

void PlayerStats::OnDogSeen(YardEntity* entity)
{
    if (!entity)
        return;
    AddUnlock(entity->UnlockID());
    const int size = entity->Size();
    largestDog = std::max(largestDog.Get(), size);
    // A promoted dog is told twice: it is spawned, and then it is announced.
    if (size == Constants::KING_SIZE && lastKing_ != entity)
        ++KingsPlayed;
    // Must follow the comparison above. King A counts when spawned; its promotion finds A here and
    // adds nothing; a different king B makes it 2.
    if (size == Constants::KING_SIZE)
        lastKing_ = entity;
}

void PlayerStats::DescribeCounter(Fields& f, const char* name, int& value)
{
    f(
        name, [&] { return value; }, [&](int read) { value = std::clamp(read, -kMost, kMost); });
}

void PlayerStats::DescribeCounter(Fields& f, const char* name, Shared<int>& cell, int arriving)
{
    // The cell is recognised by its address. Finished goals serve as an index, so they get a range
    // of their own: a read -3 becomes 0, and 50,000 becomes 10,000.
    const bool countsGoals = &cell == &totalGoalsFinished;
    // The arriving amount is added only to what is written: with 40 in the cell and 5 arriving,
    // the file gets 45 and the cell stays at 40.
    f(
        name, [&] { return cell.Get() + arriving; },
        [&](int value) { cell = std::clamp(value, countsGoals ? 0 : -kMost, countsGoals ? kMostGoals : kMost); });
}

void PlayerStats::Describe(Fields& f)
{
    const auto counter = [&](const char* name, Shared<int>& cell) { DescribeCounter(f, name, cell); };
    // The names are the keys of the saved file and needn't match the members, as with
    // TotalCardsPlayed for totalDogsPlayed. A renamed key would no longer find the value in older
    // saves.
    DescribeCounter(f, "ChallengesPlayed", ChallengesPlayed);
    DescribeCounter(f, "KingsPlayed", KingsPlayed);
    counter("Money", money);
    counter("Score", score);
    counter("HandsPlayed", handsPlayed);
    counter("CurrentPointsTarget", currentPointsTarget);
    counter("LargestDog", largestDog);
    counter("TotalCardsBought", totalCardsBought);
    counter("TotalCardsPlayed", totalDogsPlayed);
    counter("TotalDogsMerged", totalDogsMerged);
    counter("TotalGoalsFailed", totalGoalsFailed);
    counter("TotalGoalsFinished", totalGoalsFinished);
    counter("TotalHandsPlayed", totalHandsPlayed);
    f.Written("Filename", Filename());
}

}  // namespace Scrumble
