/*
 * Pays once on start, then leaves the yard a second later.
 */
#include "game/yard/items/MoneyReward.h"

#include <algorithm>

#include "game/common/Locator.h"
#include "game/run/GameManager.h"
#include "game/run/GoalManager.h"
#include "game/run/Player.h"

namespace Scrumble {

int MoneyReward::Value() const
{
    // At least one goal is counted: 0 or 1 finished pay 5, 3 pay 15.
    const Player* player = Instance().Player();
    return player && GoalManager::Instance() ? 5 * std::max(player->TotalGoalsFinished(), 1) : 0;
}

void MoneyReward::OnStart()
{
    Triggered = true;
    GameManager::Instance()->GiveMoney(Value(), Vector3(Object().Position().XY()));
    CallAfter(1, [this] { DestroyYardEntity(this); });
}

}  // namespace Scrumble
