#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// 7s, 8s and 9s can merge with each other.
class SevenDidWhat final : public DogTag {
    void OnStep(float) override
    {
        if (!Instance().IsPaused() && grants_.Set(Dogs().Sized(7, 9), {.sizes = {7, 8, 9}}) > 0)
            Jangle();
    }

    MergeGrants grants_;
};

DEFINE_TAG(SevenDidWhat)

}  // namespace Scrumble::DogTags
