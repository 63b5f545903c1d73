#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Merging a Timid dog returns the new dog to your hand, Fostered.
class VelcroDog final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &VelcroDog::OnMerge); }

    void OnMerge(const MergeEventPtr& merge)
    {
        Dog* dog = merge->ResultingDog();
        if (!dog || dog->IsDestroyed() || merge->Parents().With(Constants::Traits::Timid).empty())
            return;
        Jangle();
        TakeToHand(*dog);
    }
};

DEFINE_TAG(VelcroDog)

}  // namespace Scrumble::DogTags
