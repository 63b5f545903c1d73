#include "game/run/GoalManager.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// On your last hand, every Showdog in the yard pays 200 bones and $4.
class Jackpot final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerHandDrawn, &Jackpot::OnNewHand); }

    void OnNewHand()
    {
        const int showdogs = int(DogsInSight().With(Constants::Traits::Showdog).size());
        if (GoalManager::Instance()->HandsRemaining > 1 || showdogs == 0)
            return;
        Jangle();
        PayPoints(200 * showdogs);
        PayMoney(4 * showdogs);
    }
};

DEFINE_TAG(Jackpot)

}  // namespace Scrumble::DogTags
