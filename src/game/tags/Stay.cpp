#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each shuffle promotes Sleepy dogs up to 9 in the yard.
class Stay final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerDeckShuffle, &Stay::OnShuffle); }

    void OnShuffle()
    {
        for (const Ref<YardEntity>& dog : BornDogs().Sized(Constants::ACE_SIZE, 9).With(Constants::Traits::Sleepy))
            Promote(*dog);
    }
};

DEFINE_TAG(Stay)

}  // namespace Scrumble::DogTags
