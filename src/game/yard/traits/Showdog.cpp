/*
 * Reads and writes the merge bonus on the player; without one, reading falls back to the general
 * setting and writing does nothing.
 */
#include "game/yard/traits/Showdog.h"

#include "game/common/Locator.h"
#include "game/common/Settings.h"
#include "game/run/Player.h"

namespace Scrumble {

int Showdog::MergeBonus()
{
    const Player* player = Instance().Player();
    return player ? player->ShowdogBonusMoney : Settings::General::ShowdogBonusMoney();
}

void Showdog::SetMergeBonus(int bonus)
{
    if (Player* player = Instance().Player())
        player->ShowdogBonusMoney = bonus;
}

}  // namespace Scrumble
