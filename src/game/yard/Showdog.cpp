/*
 * Reads and writes the merge bonus of show dogs on the current player; without one, reading falls
 * back to the general setting and writing does nothing.
 */
#include "game/yard/Showdog.h"

#include "game/flow/Locator.h"
#include "game/flow/Player.h"
#include "game/flow/Settings.h"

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
