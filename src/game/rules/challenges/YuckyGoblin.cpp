#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/rules/Challenge.h"

namespace Scrumble {

/// Turns the smallest dog of the deck into one that nobody wants.
class YuckyGoblin final : public Challenge {
public:
    std::string ID() const override { return "stinkygremlin"; }

protected:
    void OnTargetReached(Card& lastCard) override
    {
        TurnSmallestDog(lastCard, CardData::ForDog(Constants::ACE_SIZE, {"Royal", "Crated", "Timid", "Sleepy"}));
    }
};

DEFINE_CLASS(YuckyGoblin)

}  // namespace Scrumble
