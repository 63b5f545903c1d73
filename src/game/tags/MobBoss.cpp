#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Merging a Cool dog promotes every smaller Cool dog in the yard.
class MobBoss final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &MobBoss::OnMerge); }

    void OnMerge(const MergeEventPtr& merge)
    {
        const auto results = merge->Results();
        if (results.empty() || merge->Parents().With(Constants::Traits::Cool).empty())
            return;
        PromoteAfterwards(Dogs().With(Constants::Traits::Cool).Sized(Constants::ACE_SIZE, results[0]->Size() - 1), 0,
                          true);
    }
};

DEFINE_TAG(MobBoss)

}  // namespace Scrumble::DogTags
