#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each shuffle makes Sleepy dogs in the yard Extra Good and Zoomy.
class RiseAndShine final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerDeckShuffle, &RiseAndShine::OnShuffle); }

    void OnShuffle()
    {
        for (const Ref<YardEntity>& dog : Dogs().With(Constants::Traits::Sleepy)) {
            dog->AddTrait(Constants::Traits::ExtraGood);
            dog->AddTrait(Constants::Traits::Zoomy);
            Jangle();
        }
    }
};

DEFINE_TAG(RiseAndShine)

}  // namespace Scrumble::DogTags
