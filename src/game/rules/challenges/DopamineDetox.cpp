/*
 * Holds four switches from the start of the challenge: two belong to the player and stop money and
 * points, the others concern the bones popups and the sell cost of tags.
 */
#include "game/cards/TagHand.h"
#include "game/common/Locator.h"
#include "game/rules/Challenge.h"
#include "game/run/Player.h"
#include "game/screens/widgets/PointsPopupManager.h"

namespace Scrumble {

/// Nothing is paid.
class DopamineDetox final : public Challenge, public ICardComponentKeywords {
public:
    std::vector<std::string> Keywords() const override { return {"$", "bones"}; }

protected:
    void OnChallengeStart() override
    {
        Hold(Instance().Player()->BlockMoney);
        Hold(Instance().Player()->BlockPoints);
        Hold(PointsPopupManager::BlockBones);
        Hold(TagHand::ZeroSellCost);
    }
};

DEFINE_CLASS(DopamineDetox)

}  // namespace Scrumble
