#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Merging a Cool dog promotes every smaller Cool dog in the yard.
class MobBoss final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &MobBoss::OnMerge, ToPromote); }

    void OnMerge(const MergeEventPtr& merge)
    {
        const Dog* boss = merge->ResultingDog();
        if (!boss || merge->Parents().With(Constants::Traits::Cool).empty())
            return;
        const auto mob = Dogs().With(Constants::Traits::Cool).Sized(Constants::ACE_SIZE, boss->Size() - 1);
        if (mob.empty())
            return;
        Jangle();
        PromoteAtLast(mob);
    }
};

DEFINE_TAG(MobBoss)

}  // namespace Scrumble::DogTags
