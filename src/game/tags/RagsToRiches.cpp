#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Aces with Fleas can merge with Jacks, Queens and Kings.
class RagsToRiches final : public DogTag {
    void OnStep(float) override
    {
        if (!Instance().IsPaused())
            grants_.Set(Dogs().Sized(Constants::ACE_SIZE).With(Constants::Traits::Fleas),
                        {.sizes = {Constants::JACK_SIZE, Constants::QUEEN_SIZE, Constants::KING_SIZE}});
    }

    MergeGrants grants_;
};

DEFINE_TAG(RagsToRiches)

}  // namespace Scrumble::DogTags
