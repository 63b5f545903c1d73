#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Merging a Cool 7 or bigger clears all dogs up to 6 from the yard for $1 each.
class ScramKid final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &ScramKid::OnMerge); }

    void OnMerge(const MergeEventPtr& merge)
    {
        if (merge->Parents().Sized(7, Constants::KING_SIZE).With(Constants::Traits::Cool).empty())
            return;
        int cleared = 0;  // one of the two that merge may be small as well
        for (const Ref<YardEntity>& dog : YardEntity::ActiveEntities())
            if (dog && IsDog(dog.Get()) && !dog->IsDestroyed() && dog->Size() <= 6) {
                YardEntity::DestroyYardEntity(dog.Get());
                ++cleared;
            }
        PayMoney(cleared);
        Jangle();
    }
};

DEFINE_TAG(ScramKid)

}  // namespace Scrumble::DogTags
