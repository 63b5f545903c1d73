/*
 * Ends the run in victory when, on Hard, a dog of King size takes part in a merge.
 */
#include "game/run/DifficultyManager.h"

#include "game/catalogue/Constants.h"
#include "game/common/Locator.h"
#include "game/run/Player.h"
#include "game/yard/MergeEvent.h"
#include "game/yard/YardEntity.h"

namespace Scrumble {

void DifficultyManager::WinOnKingMerge(const MergeEventPtr& merge)
{
    const Player* player = Instance().Player();
    // GameWon keeps a run that is won already from being won again by the next King merge.
    if (!merge || !player || player->GameWon || player->targetDifficulty != IDeck::Difficulty::Hard)
        return;
    const auto isKing = [](const Ref<YardEntity>& dog) { return dog && dog->Size() == Constants::KING_SIZE; };
    if (isKing(merge->EntityA) || isKing(merge->EntityB))
        Instance().TriggerGameOver(GameOverCause::Victory);
}

}  // namespace Scrumble
