#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Aces are Royal and can merge with 2s.
class Princelings final : public DogTag {
    void OnTagStart() override
    {
        GiveEvery([](const ICardEntity& dog) { return dog.Size() == Constants::ACE_SIZE; }, {Constants::Traits::Royal},
                  true);
    }
    void OnStep(float) override
    {
        if (!Instance().IsPaused())
            grants_.Set(Dogs().Sized(Constants::ACE_SIZE), {.sizes = {2}});
    }

    MergeGrants grants_;
};

DEFINE_TAG(Princelings)

}  // namespace Scrumble::DogTags
