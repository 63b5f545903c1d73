#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Dogs up to 9 with a good trait can merge with any dog that has Fleas.
class BadInfluence final : public DogTag {
    void OnStep(float) override
    {
        if (Instance().IsPaused())
            return;
        const auto wellBehaved =
            Dogs().Sized(Constants::ACE_SIZE, 9).Where([](const YardEntity& dog) { return dog.TryGetGoodTraits(); });
        grants_.Set(wellBehaved, {.traits = {Constants::Traits::Fleas}});
    }

    MergeGrants grants_;
};

DEFINE_TAG(BadInfluence)

}  // namespace Scrumble::DogTags
