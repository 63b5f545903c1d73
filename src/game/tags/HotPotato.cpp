#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Merging a 3 makes a random dog Zoomy.
class HotPotato final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &HotPotato::OnMerge); }

    void OnMerge(const MergeEventPtr& merge)
    {
        if (merge->Parents().Sized(3).empty())
            return;
        Jangle();
        auto candidates = Dogs().Where([](const YardEntity& dog) {
            return !dog.HasTrait(Constants::Traits::Zoomy) || !dog.HasTrait(Constants::Traits::Fleas);
        });
        // The new dog counts twice.
        for (const Ref<YardEntity>& result : merge->ResultingEntities)
            if (result && !result->IsDestroyed())
                candidates.push_back(result);
        if (const Ref<YardEntity> dog = candidates.Random())
            dog->AddTrait(Constants::Traits::Zoomy);
    }
};

DEFINE_TAG(HotPotato)

}  // namespace Scrumble::DogTags
