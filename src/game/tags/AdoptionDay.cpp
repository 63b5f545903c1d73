#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each shuffle returns the 5 smallest dogs in the yard to your hand, Fostered.
class AdoptionDay final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerDeckShuffle, &AdoptionDay::BringHome); }

    void BringHome()
    {
        Selection<Ref<YardEntity>> dogs = Dogs().SmallestFirst().First(5);
        // The largest comes first, so the smallest lies on the right.
        std::ranges::reverse(dogs);
        for (const Ref<YardEntity>& dog : dogs) {
            Jangle();
            TakeToHand(*dog);
        }
    }
};

DEFINE_TAG(AdoptionDay)

}  // namespace Scrumble::DogTags
