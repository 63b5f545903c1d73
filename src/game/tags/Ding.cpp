#include "engine/base/Log.h"
#include "game/run/GoalManager.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Meeting a goal promotes every dog in your hand and deck, instead of the dog wash.
class Ding final : public DogTag {
    void OnTagStart() override
    {
        Listen(GameEvents::OnGoalCompleted, &Ding::OnGoal);
        Listen(&Ding::OnReward);
    }
    void OnGoal()
    {
        PromoteDeckDogsWithDelay();
        Jangle();
    }
    void OnReward(GoalManager::RewardEvent& reward)
    {
        reward.SetCallback([] { Log::Info("Goal reward skipped by Ding"); });
    }
};

DEFINE_TAG(Ding)

}  // namespace Scrumble::DogTags
