#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/objects/Tracked.h"
#include "engine/tasks/Task.h"
#include "foundation/Game.h"
#include "foundation/files/FileManager.h"
#include "game/Engine.h"
#include "game/catalogue/Switch.h"
#include "game/run/PlayerStats.h"
#include "game/run/RunRandom.h"
#include "game/run/ShopsInPlay.h"
#include "game/run/TableSnapshot.h"
#include "game/unlocks/IDeck.h"

namespace Scrumble {

class Card;
class CardData;
class DeckAsset;
class DeckBehaviour;
class ICardEntity;
class PlayerCardsHand;
class TagHand;
using CardDataPtr = std::shared_ptr<CardData>;
using DeckAssetPtr = std::shared_ptr<DeckAsset>;

/// Where a run stands; flags.
enum class GameState : int { Inactive = 1, Active = 2, Jostling = 8, InShop = 16, GameOver = 32 };

constexpr GameState operator|(GameState a, GameState b)
{
    return GameState(int(a) | int(b));
}
constexpr bool Has(GameState state, GameState flag)
{
    return (int(state) & int(flag)) != 0;
}

/// What a rule of the run may change. A new run begins with these values.
struct RunRules {
    int HandsPerGoal = 5;
    int MergeMoneyBaseline = 1;
    int ShowdogBonusMoney = 2;  ///< that of the settings
    Switch BlockMoney;
    Switch BlockPoints;
    Switch HalvePoints;  ///< half of what is earned is taken back at once
    bool GameoverCalled = false;
    bool GameWon = false;
    bool EndlessMode = false;
    bool PedigreeMode = false;
    bool PauperMode = false;
    bool DisciplineIsDue = false;  ///< the hands ran out, and the player hasn't chosen his discipline yet

    /// How many of them are left in the end.
    int PointsThatCount(int points) const { return HalvePoints ? points - points / 2 : points; }
    bool PaysPoints() const { return !PedigreeMode && !BlockPoints; }
    bool PaysMoney() const { return !PedigreeMode && !BlockMoney; }
};

/// The record of the run, and the file that it is saved in. There is one for the whole process, reached as
/// `Scrumble::Instance().Player()`; each run empties and refills it.
class Player final : public RunRules,
                     public engine::Tracked,
                     public engine::TaskOwner,
                     public IEventOrigin,
                     public Tamsel::Game::IGameInstance,
                     public Tamsel::FileManager::IFile {
public:
    Player();
    ~Player() override;

    const std::string& Name() const override { return name; }

    std::string name;
    DeckAssetPtr deckAsset;  ///< the run's own copy of the chosen deck
    std::string startingDeckID;
    DeckAssetPtr tagDeckAsset;
    std::string startingSnapshot;  ///< the saved run to go on with; empty for a new one
    IDeck::Difficulty targetDifficulty = IDeck::Difficulty::Easy;
    Ref<Scrumble::DeckBehaviour> DeckBehaviour;  ///< the rule of the deck
    std::string DeckBehaviourSerialized;
    Ref<PlayerCardsHand> cardHolder;
    Ref<TagHand> tagHolder;
    std::string activeGroup = "group1";
    ShopsInPlay shops;
    /// Away from the collar for a while. They are saved as if they still hung there.
    std::vector<CardDataPtr> absentTags;

    // -- Counters, shared with everybody who shows them

    PlayerStats& Stats() { return stats_; }
    int Money() const { return stats_.money; }
    void SetMoney(int value) { stats_.money = value; }
    int Score() const { return stats_.score; }
    void SetScore(int value) { stats_.score = value; }
    int HandsPlayed() const { return stats_.handsPlayed; }
    void SetHandsPlayed(int value) { stats_.handsPlayed = value; }
    int CurrentPointsTarget() const { return stats_.currentPointsTarget; }
    int LargestDog() const { return stats_.largestDog; }
    int TotalCardsBought() const { return stats_.totalCardsBought; }
    int TotalCardsPlayed() const { return stats_.totalDogsPlayed; }
    int TotalDogsMerged() const { return stats_.totalDogsMerged; }
    int TotalGoalsFailed() const { return stats_.totalGoalsFailed; }
    int TotalGoalsFinished() const { return stats_.totalGoalsFinished; }
    int GoalIndex() const { return stats_.totalGoalsFinished; }
    int ChallengesPlayed() const { return stats_.ChallengesPlayed; }
    int KingsPlayed() const { return stats_.KingsPlayed; }
    /// The points that the current goal takes.
    int CurrentGoal() const { return PointsOfGoal(GoalIndex()); }
    int PointsOfGoal(int index) const;

    // -- State

    GameState State() const { return state_; }
    /// While inactive, nothing but Active is taken. Raises `OnGameStateChanged`.
    void SetState(GameState state);
    bool IsActive() const { return Has(state_, GameState::Active); }
    bool InShop() const { return Has(state_, GameState::InShop); }
    void SetInShop(bool inShop);
    bool IsJostling() const { return Has(state_, GameState::Jostling); }
    void SetIsJostling(bool jostling);

    // -- Cards. The lists are empty while there is no row.

    const std::vector<CardDataPtr>& Deck() const;
    void SetDeck(const std::vector<CardDataPtr>& cards);
    const std::vector<CardDataPtr>& TagDeck() const;
    void SetTagDeck(const std::vector<CardDataPtr>& cards);
    /// As they hang on the collar, without those that are used up, and then those that are away.
    std::vector<CardDataPtr> AllTags() const;
    const std::vector<Ref<Card>>& Hand() const;
    int HandCount() const { return int(Hand().size()); }
    int HandSize() const;
    const std::vector<CardDataPtr>& Draw() const;
    int DrawCount() const { return int(Draw().size()); }
    const std::vector<CardDataPtr>& Discard() const;
    int DiscardCount() const { return int(Discard().size()); }
    const std::vector<Ref<Card>>& TagCards() const;  ///< those in the tag row

    /// Cards in play outside the hand.
    const std::vector<CardDataPtr>& ActiveNPCards() const { return activeNPCards_; }
    void SetActiveNPCards(std::vector<CardDataPtr> cards) { activeNPCards_ = std::move(cards); }
    void AddActiveNPCard(const Card& card);
    void RemoveActiveNPCard(const Card& card);
    CardDataPtr ActiveChallenge();
    void SetActiveChallenge(CardDataPtr card);

    /// The terms that the cards of this run have brought up.
    const std::vector<std::string>& Keywords() const { return keywords_; }
    void AddKeywords(const std::vector<std::string>& keywords);

    /// The folder of an entity's body: that of the dogs' art group for dogs.
    std::string GetEntityPrefix(const ICardEntity& entity) const;
    std::string GetGroupPrefix() const { return "entities/dogs/" + activeGroup; }
    /// Takes the art group that is chosen in the settings.
    void UpdateEntityGroup();

    // -- Bones and money. The origin is who pays or takes; it may be null.

    /// Only while money is paid at all.
    void AddMoney(int amount, IEventOrigin* origin = nullptr);
    // What was earned before arrives, whatever has begun meanwhile.
    void AddPoints(int amount);
    void CreditMoney(int amount, IEventOrigin* origin);
    /// Whether money from there is announced. The tag that answers to money by giving money must not answer to its own.
    static bool IsHeard(const IEventOrigin* payer);
    /// Also below 0.
    void SpendMoney(int amount, IEventOrigin* origin = nullptr);
    void Purchase(CardDataPtr card, int price, bool isTag, IEventOrigin* origin = nullptr);

    // -- Chance. Game code draws through `Scrumble::Instance()`.

    RunRandom random;
    std::uint32_t RandomState() const { return random.state; }
    /// Seeds the run, the picks by weight too.
    void SetRandomState(std::uint32_t seed);

    // -- The run, called by the game manager

    void NewMatchWithDeck(const IDeck& deck);
    void NewMatchSameDeck();
    void NewMatchFromSnapshot(std::string file);
    Task<void> StartMatchInstance();
    void Dispose();
    /// The introduction, unless the player knows it.
    void ShowFirstGuide();

    // -- The saved run

    /// False if nothing could be written.
    bool SaveSnapshot();
    std::string Filename() const override;
    std::string Directory() const override { return "saves"; }
    void Describe(Fields& f) override;
    /// Without a deck there is no run.
    bool Accepts(const engine::JsonValue& json) const override;

private:
    void ForgetLastRun();
    void Reset();
    void LoadDecks();
    bool LoadSnapshot();
    void CreateFromSnapshot();
    void CreateDeckBehaviour();
    void StartDeckBehaviour(bool isNewRun);

    /// What the counters will say once everything on its way has arrived. Only the file takes it in advance.
    struct Arriving {
        int money = 0;
        int pointsDue = 0, moneyDue = 0;  ///< tags and goals answer to them, so a continued run pays them
    };
    Arriving WhatArrives() const;
    Task<void> PayWhatIsDue();

    PlayerStats stats_;
    Arriving arriving_;
    GameState state_ = GameState::Inactive;
    std::vector<std::string> keywords_;
    TableSnapshot table_;  ///< as it was when the run was saved
    std::vector<CardDataPtr> activeNPCards_;
    CardDataPtr activeChallenge_;
};

}  // namespace Scrumble
