#include "game/run/GoalManager.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each goal you meet brings an extra dog wash.
class Overachiever final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnGoalCompleted, &Overachiever::OnGoal); }

    void OnGoal() { GoalManager::PlayDogWash(Object().Position(), this); }
};

DEFINE_TAG(Overachiever)

}  // namespace Scrumble::DogTags
