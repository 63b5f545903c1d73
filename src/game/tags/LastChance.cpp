#include "game/run/GoalManager.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// On your last hand, you draw 3 more cards.
class LastChance final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerHandDrawn, &LastChance::OnNewHand); }

    void OnNewHand()
    {
        if (GoalManager::Instance()->HandsRemaining != 1)
            return;
        Jangle();
        for (int i = 0; i < 3; ++i)
            Hand().DrawCard(-1);
    }
};

DEFINE_TAG(LastChance)

}  // namespace Scrumble::DogTags
