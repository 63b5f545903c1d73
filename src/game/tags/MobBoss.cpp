#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Merging a Cool dog promotes every smaller Cool dog in the yard.
class MobBoss final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &MobBoss::OnMerge); }

    void OnMerge(const MergeEventPtr& merge)
    {
        Dog* boss = merge->ResultingDog();
        if (boss && !merge->Parents().With(Constants::Traits::Cool).empty())
            PromoteMob(boss);
    }
    /// The other tags may make the new dog larger first.
    Task<> PromoteMob(Ref<YardEntity> boss)
    {
        co_await engine::EndOfFrame();
        if (!boss)
            co_return;
        const auto mob = Dogs().With(Constants::Traits::Cool).Sized(Constants::ACE_SIZE, boss->Latest()->Size() - 1);
        if (!mob.empty())
            Jangle();
        for (const Ref<YardEntity>& dog : mob)
            Promote(*dog);
    }
};

DEFINE_TAG(MobBoss)

}  // namespace Scrumble::DogTags
