#include "game/rules/DeckBehaviour.h"
#include "game/run/Player.h"

namespace Scrumble {

/// Only Showdogs earn money, but twice as much.
class ThatsShowbiz final : public DeckBehaviour {
public:
    static constexpr int ShowdogBonusMoney = 4;

    void OnGameContinue() override
    {
        ThePlayer().ShowdogBonusMoney = ShowdogBonusMoney;
        ThePlayer().MergeMoneyBaseline = 0;
        Suggest({"Showdog"});
    }
};

DEFINE_CLASS(ThatsShowbiz)

}  // namespace Scrumble
