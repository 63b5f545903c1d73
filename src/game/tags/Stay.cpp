#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each shuffle promotes Sleepy dogs up to 9 in the yard.
class Stay final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerDeckShuffle, &Stay::OnShuffle); }

    void OnShuffle()
    {
        const auto sleepers = Dogs().Where(IsBornDog).With(Constants::Traits::Sleepy);
        for (const Ref<YardEntity>& dog : sleepers.Sized(Constants::ACE_SIZE, 9))
            Promote(*dog);
    }
};

DEFINE_TAG(Stay)

}  // namespace Scrumble::DogTags
