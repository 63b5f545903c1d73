#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Sleepy dogs can merge with dogs one size smaller.
class LivingRug final : public DogTag {
    void OnTagStart() override { Jangle(); }
    void OnStep(float) override
    {
        if (!Instance().IsPaused())
            grants_.Set(Dogs().With(Constants::Traits::Sleepy).Sized(2, Constants::KING_SIZE),
                        [](const YardEntity& dog) { return MergeGrants::Partners{.sizes = {dog.Size() - 1}}; });
    }

    MergeGrants grants_;
};

DEFINE_TAG(LivingRug)

}  // namespace Scrumble::DogTags
