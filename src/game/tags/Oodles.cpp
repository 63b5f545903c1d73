#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// 2s are Royal and can merge with odd dogs up to 9.
class Oodles final : public DogTag {
    void OnTagStart() override
    {
        GiveEvery([](const ICardEntity& dog) { return dog.Size() == 2; }, {Constants::Traits::Royal});
        Listen(&Oodles::OnSpawn);
    }
    /// Promoted ones, too.
    void OnSpawn(Spawning::SpawnEvent& spawn)
    {
        if (spawn.Entity->Size() != 2)
            return;
        Jangle();
        spawn.Entity->AddTrait(Constants::Traits::Royal);
    }
    void OnStep(float) override { grants_.Set(Dogs().Sized(2), {.sizes = {1, 3, 5, 7, 9}}); }

    MergeGrants grants_;
};

DEFINE_TAG(Oodles)

}  // namespace Scrumble::DogTags
