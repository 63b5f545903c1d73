#pragma once

#include <string>
#include <vector>

#include "engine/events/Event.h"
#include "foundation/files/FileManager.h"
#include "game/common/GameEvents.h"

namespace Scrumble {

class ICardEntity;
class Player;

/// The counters of a run. While it listens, it also writes down what the player discovers.
///
/// Each counter is a shared variable: whoever shows it follows by itself.
class PlayerStats final : public Tamsel::FileManager::IFile {
public:
    PlayerStats();
    ~PlayerStats() override;

    Shared<int>& money;
    Shared<int>& score;        ///< towards the current goal
    Shared<int>& handsPlayed;  ///< towards the current goal
    Shared<int>& currentPointsTarget;
    Shared<int>& largestDog;
    Shared<int>& totalCardsBought;
    Shared<int>& totalDogsPlayed;
    Shared<int>& totalDogsMerged;
    Shared<int>& totalGoalsFailed;
    Shared<int>& totalGoalsFinished;
    Shared<int>& totalHandsPlayed;
    int ChallengesPlayed = 0;
    int KingsPlayed = 0;

    /// Listens to the run that begins or goes on. The totals start at 0; a saved run brings its own afterwards.
    void OnGameStarted(Player& player);
    void OnHandDrawn(bool incrementHandsPlayed);
    void Dispose();

    std::string Filename() const override { return "stats"; }
    void Describe(Fields& f) override;
    /// What is still arriving is written as if it were there.
    void DescribeCounter(Fields& f, const char* name, Shared<int>& cell, int arriving = 0);
    static void DescribeCounter(Fields& f, const char* name, int& value);

private:
    bool IsPlayers(const HorizontalCardHolder* row) const;
    void OnCardSeen(Card* card);
    void OnCardAddedToDeck(const ICardEntity& card);
    void OnDogSeen(YardEntity* entity);

    Ref<Player> player_;
    Ref<YardEntity> lastKing_;
    std::vector<engine::Subscription> subscriptions_;
};

}  // namespace Scrumble
