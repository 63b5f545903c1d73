#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Merging a 3 promotes every Ace and 2 in the yard to a 3.
class PugLife final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &PugLife::PromoteSmallDogs); }

    void PromoteSmallDogs(const MergeEventPtr& merge)
    {
        const Selection<Ref<YardEntity>> dogs = Dogs().Sized(1, 2);
        if (merge->Parents().Sized(3).empty() || dogs.empty())
            return;
        Jangle();
        PromoteAfterwards(dogs, 3);
    }
};

DEFINE_TAG(PugLife)

}  // namespace Scrumble::DogTags
