#include "game/run/Player.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Double the money, half the bones.
class DoubleOrNothing final : public DogTag {
    void OnTagStart() override
    {
        Hold(Instance().Player()->HalvePoints);
        Listen(GameEvents::OnMoneyAdded, &DoubleOrNothing::OnMoney);
    }
    void OnMoney(int amount)
    {
        if (amount <= 0)
            return;
        Jangle();
        PayMoney(amount);  // isn't announced again, because it comes from here
    }
};

DEFINE_TAG(DoubleOrNothing)

}  // namespace Scrumble::DogTags
