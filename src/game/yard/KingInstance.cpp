#include "game/yard/KingInstance.h"

#include "engine/animation/Animator.h"
#include "engine/objects/SceneObject.h"
#include "game/common/Afterwards.h"
#include "game/common/Locator.h"
#include "game/run/Player.h"
#include "game/yard/YardEntity.h"

namespace Scrumble {

bool KingInstance::HigherDifficulty()
{
    const Player* player = Instance().Player();
    return player && player->targetDifficulty == IDeck::Difficulty::Hard;
}

/// A tag may take it from the yard before it starts. But whoever has been replaced by then was none.
void KingInstance::OnCreate()
{
    Afterwards::Do([self = Ref(this)] {
        if (self && !self->Object().Get<YardEntity>()->successor)
            self->Win();
    });
}

void KingInstance::Win()
{
    if (HigherDifficulty() || Instance().GameWon())
        return;
    if (kingMergeAnimator) {
        kingMergeAnimator->Object().SetActive(true);
        kingMergeAnimator->Play("KingMergeAppear", 0.0f);
    }
    Instance().TriggerGameOver(GameOverCause::Victory);
}

}  // namespace Scrumble
