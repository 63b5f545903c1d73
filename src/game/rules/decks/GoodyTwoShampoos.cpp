#include "game/rules/DeckBehaviour.h"
#include "game/run/GoalManager.h"

namespace Scrumble {

/// A hand less for each goal, and a second dog wash for meeting it.
class GoodyTwoShampoos final : public DeckBehaviour {
public:
    void OnGameContinue() override
    {
        GoalManager::SetHandsPerGoal(4);
        Listen(GameEvents::OnGoalCompleted, &GoodyTwoShampoos::OnGoalCompleted);
        Suggest({"ExtraGood"});
    }

private:
    void OnGoalCompleted() { GoalManager::RewardEvent::ShowDogWash(); }
};

DEFINE_CLASS(GoodyTwoShampoos)

}  // namespace Scrumble
