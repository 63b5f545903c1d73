#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Miniature dogs up to 9 can merge with any Royal dog.
class HighAndLow final : public DogTag {
    void OnStep(float) override
    {
        if (!Instance().IsPaused())
            grants_.Set(Dogs().Sized(Constants::ACE_SIZE, 9).With(Constants::Traits::Miniature),
                        {.traits = {Constants::Traits::Royal}});
    }

    MergeGrants grants_;
};

DEFINE_TAG(HighAndLow)

}  // namespace Scrumble::DogTags
