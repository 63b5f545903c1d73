#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Merging a 4 makes a random dog Friendly.
class Sniffers final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &Sniffers::OnMerge); }

    void OnMerge(const MergeEventPtr& merge)
    {
        if (merge->Parents().Sized(4).empty())
            return;
        Jangle();
        auto candidates = Dogs().Where([](const YardEntity& dog) {
            return !dog.HasTrait(Constants::Traits::Friendly) || !dog.HasTrait(Constants::Traits::Fleas);
        });
        // The new dog counts twice.
        for (const Ref<YardEntity>& result : merge->ResultingEntities)
            if (result && !result->IsDestroyed())
                candidates.push_back(result);
        if (const Ref<YardEntity> dog = candidates.Random())
            dog->AddTrait(Constants::Traits::Friendly);
    }
};

DEFINE_TAG(Sniffers)

}  // namespace Scrumble::DogTags
