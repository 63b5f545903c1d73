#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each shuffle, the smallest dog in your deck moves out for good.
class TheFarm final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerDeckShuffle, &TheFarm::OnShuffle); }

    void OnShuffle()
    {
        const auto dogs = Deck().Dogs().SmallestFirst();
        if (dogs.empty())
            return;
        NonPlayerCardManager::Instance()->VisuallyRemoveCardFromDeck(dogs[0]);
        Jangle();
    }
};

DEFINE_TAG(TheFarm)

}  // namespace Scrumble::DogTags
