#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Merging a Timid dog returns the new dog to your hand, Fostered.
class VelcroDog final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &VelcroDog::OnMerge); }

    void OnMerge(const MergeEventPtr& merge)
    {
        Dog* dog = merge->ResultingDog();
        if (!dog || merge->Parents().With(Constants::Traits::Timid).empty())
            return;
        Jangle();
        const CardDataPtr record = dog->CreateCopy();
        record->AddBehaviour(Constants::Traits::Fostered);
        GiveCard(record, dog->Object().Position());
        // The tags below still find who came out of the merge, but nobody else takes it.
        dog->isMerging = true;
        Afterwards::Do(ToTake, [merge] { YardEntity::DestroyYardEntity(merge->ResultingDog()); });
    }
};

DEFINE_TAG(VelcroDog)

}  // namespace Scrumble::DogTags
