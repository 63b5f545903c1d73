#include "game/run/GameManager.h"
#include "game/run/Player.h"
#include "game/tags/DogTag.h"
#include "game/yard/MergeManager.h"

namespace Scrumble::DogTags {

/// Double the money, half the bones.
class DoubleOrNothing final : public DogTag {
    void OnTagStart() override
    {
        Hold(Instance().Player()->HalvePoints);
        Listen(GameEvents::OnMoneyAdded, &DoubleOrNothing::OnMoney);
        score_ = Score();
        Listen(Score(), &DoubleOrNothing::OnScore);
    }
    void OnMoney(int amount)
    {
        if (amount <= 0)
            return;
        Jangle();
        PayMoney(amount);  // isn't announced again, because it comes from here
    }
    /// They count first, so they can meet the goal. Then half of them is taken back.
    void OnScore(int score)
    {
        const int loss = (score - std::exchange(score_, score)) / 2;
        if (loss > 0)
            GameManager::Instance()->GivePoints(-loss, Object().Position());
    }
    static Shared<int>& Score() { return MergeManager::Instance()->playerscore; }

    int score_ = 0;
};

DEFINE_TAG(DoubleOrNothing)

}  // namespace Scrumble::DogTags
