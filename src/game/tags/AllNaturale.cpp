/*
 * Pays 1 on a merge when at least two parents have an empty behaviour list.
 */
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Merging two dogs without traits pays $1 more.
class AllNaturale final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &AllNaturale::OnMerge); }

    void OnMerge(const MergeEventPtr& merge)
    {
        const auto isPlain = [](const YardEntity& dog) { return dog.EntityData()->Behaviours().empty(); };
        // One plain parent beside a Timid one counts as 1, which pays nothing.
        if (merge->Parents().Where(isPlain).size() < 2)
            return;
        Jangle();
        PayMoney(1);
    }
};

DEFINE_TAG(AllNaturale)

}  // namespace Scrumble::DogTags
