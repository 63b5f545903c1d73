#pragma once

#include <functional>
#include <memory>

#include "engine/objects/Component.h"
#include "engine/tasks/Task.h"
#include "foundation/Game.h"
#include "game/Engine.h"
#include "game/catalogue/CardEvents.h"
#include "game/common/GameEvents.h"

namespace engine {
class Collider;
}
namespace Sonwick {
class AudioAsset;
}

namespace Scrumble {

/// The goals of a match: enough points bring a reward, too many hands a punishment. In pedigree mode there are none.
class GoalManager final : public Component, public IEventOrigin {
public:
    /// A goal was met. A listener that stores a call in it gives that instead of the dog wash.
    struct RewardEvent : IEvent {
        int currentGoal = 0;
        void SetCallback(std::function<void()> callback) { _rewardCallback = std::move(callback); }
        void GetReward();
        static void ShowDogWash();

        std::function<void()> _rewardCallback;
    };

    GoalManager();

    /// That of the current match, or null.
    static GoalManager* Instance();
    /// Where points fly to; null without goals.
    static engine::Collider* Collider();
    static int CurrentGoal();
    static int HandsPerGoal();
    static void SetHandsPerGoal(int hands);
    static bool PedigreeMode();
    /// The card that opens the dog wash flies from there to the middle of the screen.
    static void PlayDogWash(Vector3 from, IEventOrigin* origin);

    /// The player is never punished. The tag Abdicate sets it.
    static inline bool AbdicateEffectActive = false;

    Shared<int>& HandsPlayed;
    Shared<int>& PlayerPoints;
    Shared<int>& CurrentPointsTarget;
    Shared<int>& HandsRemaining;
    Shared<int>& TotalHandsPlayed;
    Ref<SceneObject> HandsIndicator;  ///< the reward starts from here
    Ref<Sonwick::AudioAsset> pointsGoalSuccessSFX, pointsGoalFailSFX;
    Ref<engine::Collider> collider;

    /// No hand is left for the current goal.
    bool finalHandPlayed() const { return HandsPlayed == HandsPerGoal(); }

    void TriggerReward();
    Task<void> TriggerPunishment();
    /// One discipline, from the shop that opens now or after the one that is open.
    Task<void> LetPlayerChoose();
    void ResetHandsGoals();

    static void EndPunishment();
    static void ResetStatics();

private:
    void OnStart() override;
    void OnFrame(float seconds) override;
    void OnDestroy() override;

    ListenerResponse OnGameStarted(Tamsel::Game::Event::GameStarted& event);
    Task<ListenerResponse> BeforeNewHand(std::shared_ptr<CardEvents::BeforeNewHand> event);
    void CheckPoints(int points);
    void CountHands(int hands);
    void ShowHandsLeft();

    std::shared_ptr<RewardEvent> rewardEvent_;
};

}  // namespace Scrumble
