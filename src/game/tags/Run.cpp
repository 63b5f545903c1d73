#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// With 10 or more dogs in the yard, Pack dogs can merge with each other.
class Run final : public DogTag {
    /// Also under a shop.
    void OnStep(float) override
    {
        if (Dogs().size() >= 10)
            grants_.Set(BornDogs().With(Constants::Traits::Pack), {.traits = {Constants::Traits::Pack}});
        else
            grants_.Clear();
    }

    MergeGrants grants_;
};

DEFINE_TAG(Run)

}  // namespace Scrumble::DogTags
