#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// With 4 or more cards in your hand, Digs dogs up to 4 can merge with any dog up to 4.
class ConstructionCrew final : public DogTag {
    void OnStep(float) override
    {
        if (Instance().IsPaused())
            return;
        const auto crew = Hand().HandCount() < 4
                              ? Selection<Ref<YardEntity>>()
                              : BornDogs().Sized(Constants::ACE_SIZE, 4).With(Constants::Traits::Digs);
        if (grants_.Set(crew, {.sizes = {1, 2, 3, 4}}) > 0)
            Jangle();
    }

    MergeGrants grants_;
};

DEFINE_TAG(ConstructionCrew)

}  // namespace Scrumble::DogTags
