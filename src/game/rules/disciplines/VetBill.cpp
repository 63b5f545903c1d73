/*
 * Sets the player's money to 0 outright instead of taking off an amount, then plays its sounds and
 * ends at once.
 */
#include "game/common/Locator.h"
#include "game/rules/Discipline.h"
#include "game/run/Player.h"

namespace Scrumble {

/// All the money is gone.
class VetBill final : public Discipline {
    std::vector<std::string> Keywords() const override { return {"$"}; }

    void OnStart() override
    {
        Scrumble::Instance().Player()->SetMoney(0);
        PlaySounds();
        End();
    }
};

DEFINE_CLASS(VetBill)

}  // namespace Scrumble
