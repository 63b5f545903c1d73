#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Showdogs can merge with a dog that adds up to 10 with them.
class Mathmatician final : public DogTag {
    /// Also under a shop, so that one sees at once what it does.
    void OnStep(float) override
    {
        const auto showdogs = BornDogs().Sized(Constants::ACE_SIZE, 9).With(Constants::Traits::Showdog);
        if (grants_.Set(showdogs,
                        [](const YardEntity& dog) { return MergeGrants::Partners{.sizes = {10 - dog.Size()}}; }) > 0)
            Jangle();
    }

    MergeGrants grants_;
};

DEFINE_TAG(Mathmatician)

}  // namespace Scrumble::DogTags
