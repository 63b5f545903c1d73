#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each shuffle returns all dogs with Fleas to your hand, Fostered.
class ManyHands final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerDeckShuffle, &ManyHands::OnShuffle); }

    void OnShuffle()
    {
        auto dogs = Dogs().With(Constants::Traits::Fleas).SmallestFirst();
        if (dogs.empty())
            return;
        Jangle();
        // The hand may not have room for all.
        std::ranges::reverse(dogs);
        for (const Ref<YardEntity>& dog : dogs)
            TakeToHand(*dog);
    }
};

DEFINE_TAG(ManyHands)

}  // namespace Scrumble::DogTags
