/*
 * Keeps the state of a run and carries it from the menu through the match into the save and back.
 * The NewMatch methods only prepare a deck or the name of a save; StartMatchInstance does the rest
 * once the scene is there, in a fixed order: reset, load, build, announce, deal. Describe lists
 * the saved fields for both directions, and SaveSnapshot first gathers into them what lives in
 * cards, yard and promises. Hand, piles and tags belong to holders in the scene, so their getters
 * give empty lists without one.
 */
#include "game/run/Player.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/json/Json.h"
#include "engine/objects/World.h"
#include "foundation/chance/Identifier.h"
#include "foundation/chance/WeightedItemExtensions.h"
#include "foundation/files/Platform.h"
#include "foundation/reporting/ReportingExtensions.h"
#include "game/cards/Card.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/cards/TagHand.h"
#include "game/catalogue/AssetManager.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/DeckAsset.h"
#include "game/common/Locator.h"
#include "game/common/Settings.h"
#include "game/effects/ParticleManager.h"
#include "game/rules/ChallengeManager.h"
#include "game/rules/DeckBehaviour.h"
#include "game/run/GameManager.h"
#include "game/run/GoalManager.h"
#include "game/run/Promise.h"
#include "game/screens/guide/GuideEvent.h"
#include "game/unlocks/Decks.h"

namespace Scrumble {

using engine::Log;
using Tamsel::Attempt;
using Tamsel::FileManager;
using Tamsel::WeightedItemExtensions;

namespace {

bool IsTempCard(const CardData& card)
{
    const std::vector<std::string>& keywords = card.Behaviours();
    return std::find(keywords.begin(), keywords.end(), "TempCard") != keywords.end();
}

/// A damaged save can hold some.
std::vector<CardDataPtr> WithoutGaps(std::vector<CardDataPtr> cards)
{
    std::erase(cards, nullptr);
    return cards;
}

/// The flea speaks of the cards that are there then.
Task<void> IntroduceWith(Task<void> hand)
{
    co_await hand;
    Instance().Player()->ShowFirstGuide();
}

const std::vector<CardDataPtr> kNoRecords;
const std::vector<Ref<Card>> kNoCards;

}  // namespace

Player::Player()
    : deckAsset(std::make_shared<Scrumble::DeckAsset>("PlayerDeck")),
      tagDeckAsset(std::make_shared<Scrumble::DeckAsset>("PlayerTagDeck"))
{
}

Player::~Player()
{
    // Tasks go first, since one that still ran could use the stats that are disposed of next.
    StopTasks();
    Dispose();
    Retire();
}

void Player::Dispose()
{
    stats_.Dispose();
}

int Player::PointsOfGoal(int index) const
{
    const int points = Constants::PlayerPointsLookup(index, EndlessMode);
    // Medium and Hard ask for the same: 100 points in the table stay 100 on Easy and become 200 on
    // both others.
    return targetDifficulty == IDeck::Difficulty::Easy ? points : points * 2;
}

// --- State

void Player::SetState(GameState state)
{
    if (state == state_)
        return;
    // An inactive player takes no state numbered above Active: the run has to be activated before
    // it can enter one of those.
    if (state_ == GameState::Inactive && int(state) > int(GameState::Active))
        return;
    state_ = state;
    Attempt("OnGameStateChanged", [&] { GameEvents::OnGameStateChanged.Invoke(state); });
}

void Player::SetInShop(bool inShop)
{
    // The flag is flipped, not set, so without this comparison a second call with the same value
    // would undo the first.
    if (inShop != InShop())
        SetState(GameState(int(state_) ^ int(GameState::InShop)));
}

void Player::SetIsJostling(bool jostling)
{
    if (jostling == IsJostling())
        return;
    // Changed before the save below, so that SaveAt already finds the yard at rest.
    SetState(GameState(int(state_) ^ int(GameState::Jostling)));
    if (!jostling)
        if (GameManager* manager = GameManager::Instance())
            manager->SaveAt(GameManager::OnJostlingSettled);
}

// --- Cards

const std::vector<CardDataPtr>& Player::Deck() const
{
    return deckAsset->cards.Items();
}

void Player::SetDeck(const std::vector<CardDataPtr>& cards)
{
    deckAsset->cards.Items() = WithoutGaps(cards);
}

const std::vector<CardDataPtr>& Player::TagDeck() const
{
    return tagDeckAsset->cards.Items();
}

void Player::SetTagDeck(const std::vector<CardDataPtr>& cards)
{
    tagDeckAsset->cards.Items() = WithoutGaps(cards);
}

// The tags on show come first and the absent ones last. The save keeps them as one list, and
// CreateFromSnapshot splits it again by the room there is.
std::vector<CardDataPtr> Player::AllTags() const
{
    std::vector<CardDataPtr> tags;
    if (tagHolder)
        for (const Ref<Card>& card : tagHolder->Staying())
            tags.push_back(card->Data());
    tags.insert(tags.end(), absentTags.begin(), absentTags.end());
    return tags;
}

const std::vector<Ref<Card>>& Player::Hand() const
{
    return cardHolder ? cardHolder->cardsInHand : kNoCards;
}

int Player::HandSize() const
{
    return cardHolder ? cardHolder->handSize : 0;
}

const std::vector<CardDataPtr>& Player::Draw() const
{
    return cardHolder ? cardHolder->DrawPile : kNoRecords;
}

const std::vector<CardDataPtr>& Player::Discard() const
{
    return cardHolder ? cardHolder->DiscardPile : kNoRecords;
}

const std::vector<Ref<Card>>& Player::TagCards() const
{
    return tagHolder ? tagHolder->cardsInHand : kNoCards;
}

void Player::AddActiveNPCard(const Card& card)
{
    // A record is listed once however often its card is shown, and a card without a record is left
    // out.
    if (card.data && std::find(activeNPCards_.begin(), activeNPCards_.end(), card.data) == activeNPCards_.end())
        activeNPCards_.push_back(card.data);
}

void Player::RemoveActiveNPCard(const Card& card)
{
    std::erase(activeNPCards_, card.data);
}

CardDataPtr Player::ActiveChallenge()
{
    // The record is shared and its keywords may have changed since it was set, so they are checked
    // at each reading, and a temporary card is dropped for good.
    if (activeChallenge_ && IsTempCard(*activeChallenge_))
        activeChallenge_ = nullptr;
    return activeChallenge_;
}

void Player::SetActiveChallenge(CardDataPtr card)
{
    // Worked out before the card is moved from in the next line. A card counts as temporary by its
    // keyword or by its image.
    const bool isCard = card && !IsTempCard(*card) && card->Image() != "TempCard";
    activeChallenge_ = isCard ? std::move(card) : nullptr;
}

void Player::AddKeywords(const std::vector<std::string>& keywords)
{
    for (const std::string& keyword : keywords) {
        if (std::find(keywords_.begin(), keywords_.end(), keyword) != keywords_.end())
            continue;
        Instance().LogFrom(*this, "Adding run keyword: " + keyword);
        keywords_.push_back(keyword);
    }
}

std::string Player::GetEntityPrefix(const ICardEntity& entity) const
{
    const int size = entity.SizeInternal();
    // Sizes 1 to 14 come in the look of the chosen group; 0 or 15, for instance, use the common
    // "entities".
    return size >= 1 && size <= 14 ? GetGroupPrefix() : "entities";
}

void Player::UpdateEntityGroup()
{
    const SettingsAsset* settings = Settings::Instance();
    activeGroup = settings && settings->local.SelectedDogGroup ? "group2" : "group1";
}

// --- Money

bool Player::IsHeard(const IEventOrigin* payer)
{
    // A payer that is null or has no component ID ends up as null here and is heard, so money is
    // silent for one named component alone.
    const auto* component = dynamic_cast<const IComponentID*>(payer);
    return !component || component->ID() != "Double or Nothing";
}

void Player::AddPoints(int amount)
{
    stats_.score += amount;
}

void Player::AddMoney(int amount, IEventOrigin* origin)
{
    if (PaysMoney() && amount != 0)
        CreditMoney(amount, origin);
}

// Unlike AddMoney, this doesn't ask whether the run pays money at all. The balance changes before
// the event, so listeners read the new one.
void Player::CreditMoney(int amount, IEventOrigin* origin)
{
    stats_.money += amount;
    if (IsHeard(origin))
        Attempt("OnMoneyAdded", [&] { GameEvents::OnMoneyAdded.Invoke(amount); });
}

void Player::SpendMoney(int amount, IEventOrigin*)
{
    // A free purchase raises no OnMoneySpent, though Purchase has already announced it.
    if (amount == 0)
        return;
    stats_.money -= amount;
    Attempt("OnMoneySpent", [&] { GameEvents::OnMoneySpent.Invoke(amount); });
}

void Player::Purchase(CardDataPtr card, int price, bool isTag, IEventOrigin* origin)
{
    // Announced before the payment: with 10 in hand and a price of 4, listeners here still read
    // 10, while those of OnMoneySpent read 6.
    Attempt("OnPlayerPurchased", [&] { GameEvents::OnPlayerPurchased.Invoke({card, price}); });
    if (isTag)
        Attempt("OnTagPurchased", [&] { GameEvents::OnTagPurchased.Invoke(card); });
    SpendMoney(price, origin);
}

// --- The run

void Player::SetRandomState(std::uint32_t seed)
{
    // The run's own source and that of the weighted picks are seeded together, or else one seed
    // wouldn't settle both.
    random.Seed(seed);
    WeightedItemExtensions::SetRandom(Tamsel::RandomSource(std::int32_t(seed)));
}

void Player::NewMatchWithDeck(const IDeck& deck)
{
    FileManager::GiveUp(*this);
    startingDeckID = deck.ID();
    deckAsset->CopyFrom(deck);
    ForgetLastRun();
}

void Player::NewMatchSameDeck()
{
    FileManager::GiveUp(*this);
    // If the ID is no longer known, the deck keeps the cards it holds.
    if (const DeckAssetPtr deck = Decks::Find(startingDeckID))
        deckAsset->CopyFrom(*deck);
    ForgetLastRun();
}

void Player::NewMatchFromSnapshot(std::string file)
{
    // This clears startingSnapshot, so the name can only be set afterwards.
    ForgetLastRun();
    startingSnapshot = std::move(file);
}

/// Before the scene of the match is there: a tag that it found in the tag deck would start to act.
void Player::ForgetLastRun()
{
    startingSnapshot.clear();
    tagDeckAsset->cards.Clear();
    keywords_.clear();
    table_ = {};
    stats_.score = 0;
    stats_.handsPlayed = 0;
}

void Player::Reset()
{
    // Assigns the base part alone: the rules of the run return to their defaults, while the
    // player's own members stay as they are.
    static_cast<RunRules&>(*this) = {};
    ShowdogBonusMoney = Settings::General::ShowdogBonusMoney();
}

void Player::LoadDecks()
{
    deckAsset->CleanUp();
    if (cardHolder)
        cardHolder->LoadDeck(deckAsset);
    tagDeckAsset->CleanUp();
    if (tagHolder)
        tagHolder->LoadDeck(tagDeckAsset);
}

Task<void> Player::StartMatchInstance()
{
    Reset();
    // A fresh seed for a new run; a save that is loaded further down replaces it with its own.
    SetRandomState(Tamsel::Identifier::RandomUInt());
    stats_.OnGameStarted(*this);

    cardHolder = World::Current().Find<PlayerCardsHand>();
    tagHolder = World::Current().Find<TagHand>();
    // Once more: the last match went on falling and paying until its scene was left.
    stats_.score = 0;
    stats_.handsPlayed = 0;
    // Only the start value of a new run, which a loaded save overwrites.
    stats_.money = deckAsset->startingMoney;
    DeckBehaviourSerialized.clear();
    activeChallenge_ = nullptr;
    activeNPCards_.clear();
    shops.Clear();
    Promise::ForgetAll();
    absentTags.clear();
    // The holders get their decks before a save is read; CreateFromSnapshot hands them over again,
    // since reading replaces the lists.
    LoadDecks();

    // A save without a run gives false, and from here on the match is treated as a new one.
    const bool continued = !startingSnapshot.empty() && LoadSnapshot();
    // The save decides on the group, so it is read first, and the yard is filled from it only when
    // the group has been loaded.
    if (AssetManager* assets = AssetManager::Instance())
        co_await assets->LoadEntityGroup(activeGroup);
    if (continued)
        CreateFromSnapshot();
    // Comes after the save, which brings the rule's own state, and before the start is announced,
    // so that the rule exists when others hear of it.
    Attempt("the rule of the deck", [&] { CreateDeckBehaviour(); });

    const std::uint32_t seed = random.state;
    // Drawn for the log, but it moves the source on by a step: without it, the same seed would
    // lead to other weighted picks.
    const int pick = WeightedItemExtensions::Random().Next(2147483647);
    constexpr const char* kNames[] = {"Easy", "Medium", "Hard"};
    Instance().LogFrom(*this, fmt::format("Starting match with difficulty {} - seed {}/{}",
                                          kNames[std::clamp(int(targetDifficulty), 0, 2)], seed, pick));

    Attempt("PlayerDeckLoaded", [&] { GameEvents::PlayerDeckLoaded.Invoke(deckAsset); });
    // GoalManager judges points and hands when it hears this, so the saved values have to be in
    // place.
    GameEvents::Post(Tamsel::Game::Event::GameStarted(GameManager::Instance()));
    StartDeckBehaviour(!continued);
    if (continued)
        PayWhatIsDue();
    // What was announced as the run was left, is not announced again.
    if (GoalManager* goals = DisciplineIsDue ? GoalManager::Instance() : nullptr)
        goals->LetPlayerChoose();
    if (!cardHolder)
        co_return;
    // A continued run that was left before a hand was counted is still at its beginning and gets
    // the introduction too.
    const bool isFirstHand = !continued || HandCount() == 0;
    // Not awaited here, so the match can become active while the cards are still being dealt.
    const Task<void> hand = continued ? cardHolder->ContinueHand(table_.handToCome) : cardHolder->DrawToHandSize();
    if (isFirstHand)
        IntroduceWith(hand);
}

void Player::CreateDeckBehaviour()
{
    DeckBehaviour = nullptr;
    const ComponentClass* rule = deckAsset->DeckBehaviourType();
    if (!rule)
        return;
    SceneObject& host = World::Current().Create("DeckBehaviourHost");
    DeckBehaviour = dynamic_cast<Scrumble::DeckBehaviour*>(&rule->attach(host, true));
    DeckBehaviour->deck = deckAsset;
    DeckBehaviour->startingDeck = Decks::Find(startingDeckID);
    // StartMatchInstance clears this text, so it holds something only if a save has brought it.
    if (!DeckBehaviourSerialized.empty())
        FileManager::FromJson(*DeckBehaviour, DeckBehaviourSerialized);
}

void Player::StartDeckBehaviour(bool isNewRun)
{
    // A new run gets both calls, this one first; a continued run gets OnGameContinue alone. What
    // must happen once in a run belongs in OnGameStart.
    if (DeckBehaviour && isNewRun)
        Attempt("OnGameStart", [&] { DeckBehaviour->OnGameStart(); });
    if (DeckBehaviour)
        Attempt("OnGameContinue", [&] { DeckBehaviour->OnGameContinue(); });
}

void Player::ShowFirstGuide()
{
    std::vector<std::string> lit;
    for (const Ref<Card>& card : Hand())
        if (card)
            lit.push_back(std::to_string(card->EntityID()));
    // Besides the cards in hand, named by their entity IDs, these parts of the yard are lit.
    lit.insert(lit.end(), {"Bucket", "BucketStroke", "FenceStroke"});
    GuideEvent::TryPost(GuideEvent::FirstGuide, true, std::move(lit));
}

// --- The saved run

/// False for a save that holds no run: a new one then begins, with the last deck or else the first. Throws when the
/// save can't be read now, for then it must stay.
bool Player::LoadSnapshot()
{
    // Reading writes straight into this object, so a copy is kept to undo what a broken file has
    // changed halfway.
    const engine::JsonValue before = engine::ParseJson(engine::WriteJson(*this));
    const Tamsel::LoadResult loaded = FileManager::LoadFrom(*this, startingSnapshot);
    // The exception passes through StartMatch to StartMatchOrReturn, which leads back to the menu.
    if (loaded.IsUnreadable())
        throw std::runtime_error("The saved run can't be read now: " + startingSnapshot);
    activeNPCards_.clear();  // whoever shows them shows them again
    if (loaded && !Deck().empty()) {
        // Values from a file may be out of range: 0 hands become 1, 5000 become 1000, and a
        // difficulty of 7 becomes 2.
        HandsPerGoal = std::clamp(HandsPerGoal, 1, 1000);
        targetDifficulty = IDeck::Difficulty(std::clamp(int(targetDifficulty), 0, 2));
        if (activeGroup != "group2")
            activeGroup = "group1";
        return true;
    }
    engine::ReadJsonValue(before, *this, "the run before");
    Log::Warning("The saved run can't be read, so a new one begins: " + startingSnapshot);
    if (!Decks::Find(startingDeckID) && !Decks::All().empty())
        startingDeckID = Decks::All().front()->ID();
    // This clears startingSnapshot, which is why the warning above comes first. Money and holders
    // follow, because the deck may be another one now.
    NewMatchSameDeck();
    stats_.money = deckAsset->startingMoney;
    LoadDecks();
    return false;
}

void Player::CreateFromSnapshot()
{
    Attempt("the decks of a saved run", [&] {
        if (const DeckAssetPtr deck = Decks::Find(startingDeckID))
            deckAsset->CopyData(*deck);
        LoadDecks();
    });
    // The cards are dealt from the piles that LoadDecks has just filled, so it can't come earlier.
    table_.DealCards(*this);
    Attempt("the tags of a saved run", [&] {
        // One that was away comes back if there is room, and is still away if not.
        std::vector<CardDataPtr>& deck = tagDeckAsset->cards.Items();
        // With room for 3 tags and 5 in the save, the last 2 become absent and the first 3 are
        // drawn below.
        if (tagHolder && int(deck.size()) > tagHolder->handSize) {
            absentTags.assign(deck.begin() + tagHolder->handSize, deck.end());
            deck.resize(std::size_t(tagHolder->handSize));
        }
        const std::vector<CardDataPtr> tags = TagDeck();  // drawing changes the list
        for (const CardDataPtr& tag : tags)
            if (Card* card = tagHolder ? tagHolder->DrawCard(tag) : nullptr)
                card->data->LoadTo(*card);
    });
    const int kings = stats_.KingsPlayed;
    table_.FillYard();
    stats_.KingsPlayed = kings;  // those in the yard are counted already
    if (ChallengeManager* challenges = ChallengeManager::Instance(); challenges && ActiveChallenge())
        challenges->ContinueChallenge(ActiveChallenge());
    // The index points to the goal being played, so the best one reached is the one before: at
    // index 3 it is goal 2.
    if (GoalIndex() > 0 && GameEvents::OnGoalCompleted.Current() == 0)  // older files don't tell the best goal
        GameEvents::OnGoalCompleted.Restore(PointsOfGoal(GoalIndex() - 1));
}

bool Player::SaveSnapshot()
{
    // The file holds records, not cards, so each card first writes its present state into its
    // record.
    for (const std::vector<Ref<Card>>* row : {&Hand(), &TagCards()})
        for (const Ref<Card>& card : *row)
            if (card && card->data)
                card->data->SaveFrom(card.Get());
    table_ = TableSnapshot::Of(*this);
    if (DeckBehaviour)
        DeckBehaviourSerialized = FileManager::ToJson(*DeckBehaviour);
    // Filled for the time of the writing only. Left in place, the sums would be added to the money
    // again whenever the fields are written for another purpose, as LoadSnapshot does.
    arriving_ = WhatArrives();
    const bool isSaved = FileManager::SaveFile(*this);
    arriving_ = {};
    return isSaved;
}

Player::Arriving Player::WhatArrives() const
{
    Arriving sum;
    for (const PromisePtr& promise : Promise::All()) {
        // Money that is heard is kept apart, to be paid with its event when the run goes on; the
        // rest counts as paid. Promises of 5 heard and 3 unheard give a moneyDue of 5 and a money
        // of 3.
        sum.pointsDue += promise->points;
        (promise->isHeard ? sum.moneyDue : sum.money) += promise->money;
    }
    return sum;
}

Task<void> Player::PayWhatIsDue()
{
    // Taken out before the wait, so that from now on the promise alone stands for these sums.
    const Arriving due = std::exchange(arriving_, {});
    const PromisePtr promise = Promise::ToPay(due.pointsDue, due.moneyDue);
    // Tags answer to it, and start only in the next frame.
    co_await GameEvents::GameplayYield();
    // No wait may come between this and the particles, or a save could fall into the gap between
    // promise and payment.
    promise->Keep();
    if (ParticleManager* particles = Instance().Particles()) {  // unasked: earned before a challenge that pays nothing
        particles->SpawnPoints(due.pointsDue, {});
        particles->SpawnMoney(due.moneyDue, {}, nullptr);
    }
}

bool Player::Accepts(const engine::JsonValue& json) const
{
    // The same condition as in LoadSnapshot: without cards in the deck, a file holds no run.
    return json["Deck"].IsList() && json["Deck"].Size() > 0;
}

std::string Player::Filename() const
{
    // Without an extension, unlike GameSnapshot::AutosaveFilePath, which adds ".json" to the same
    // path.
    return Tamsel::Game::Platform().AutosavePath();
}

// The names are the keys in the file. Renaming one cuts existing saves off from its value, so a
// new field should also make sense with its default when an older file lacks it.
void Player::Describe(Fields& f)
{
    const auto counter = [&](const char* name, Shared<int>& cell, int arriving = 0) {
        stats_.DescribeCounter(f, name, cell, arriving);
    };
    f("startingDeckID", startingDeckID)("HandsPerGoal", HandsPerGoal)("targetDifficulty", targetDifficulty)(
        "DeckBehaviourSerialized", DeckBehaviourSerialized)("GameoverCalled", GameoverCalled)(
        "EndlessMode", EndlessMode)("PedigreeMode", PedigreeMode)("PauperMode", PauperMode);
    f("DisciplineIsDue", DisciplineIsDue);
    table_.Describe(f);
    f("Name", name)("Stats", stats_);
    // The only counter with an addition: unheard money that is still on its way is saved as if it
    // had arrived.
    counter("Money", stats_.money, arriving_.money);
    counter("Score", stats_.score);
    counter("LargestDog", stats_.largestDog);
    counter("TotalCardsBought", stats_.totalCardsBought);
    // Key and field differ in name here, and saves are read by the key.
    counter("TotalCardsPlayed", stats_.totalDogsPlayed);
    counter("TotalDogsMerged", stats_.totalDogsMerged);
    counter("TotalGoalsFailed", stats_.totalGoalsFailed);
    counter("TotalGoalsFinished", stats_.totalGoalsFinished);
    counter("HandsPlayed", stats_.handsPlayed);
    counter("CurrentPointsTarget", stats_.currentPointsTarget);
    f(
        "BestGoal", [] { return GameEvents::OnGoalCompleted.Current(); },
        [](int points) { GameEvents::OnGoalCompleted.Restore(points); });
    PlayerStats::DescribeCounter(f, "ChallengesPlayed", stats_.ChallengesPlayed);
    PlayerStats::DescribeCounter(f, "KingsPlayed", stats_.KingsPlayed);
    // Reading goes through SetRandomState, so the source of the weighted picks is seeded anew as
    // well. Lists marked Replace take the place of the old ones instead of being added to them.
    f(
        "RandomState", [this] { return RandomState(); }, [this](std::uint32_t state) { SetRandomState(state); })(
        "GameWon", GameWon)("Keywords", keywords_, Fields::Replace)(
        // All at once: each card that is read is announced, and whoever hears of it looks at the whole deck.
        "Deck", [this] { return Promise::AsItWillBe(Deck()); },
        [this](std::vector<CardDataPtr> cards) { SetDeck(cards); }, Fields::Replace)(
        "TagDeck", [this] { return AllTags(); }, [this](std::vector<CardDataPtr> tags) { SetTagDeck(tags); },
        Fields::Replace)("ActiveNPCards", activeNPCards_)(
        "ActiveChallenge", [this] { return ActiveChallenge(); },
        [this](CardDataPtr card) { SetActiveChallenge(std::move(card)); })("ActiveGroup", activeGroup);
    shops.Describe(f);
    // Read back into arriving_, from where PayWhatIsDue takes both sums once the match has
    // started.
    PlayerStats::DescribeCounter(f, "PointsDue", arriving_.pointsDue);
    PlayerStats::DescribeCounter(f, "MoneyDue", arriving_.moneyDue);
    // Read back, it would make the run count as active while it is still being built.
    f.Written("State", State());
}

}  // namespace Scrumble
