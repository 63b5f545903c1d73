#include <algorithm>

#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each shuffle, the smallest dog in your deck moves out for good. The last one stays.
class TheFarm final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerDeckShuffle, &TheFarm::OnShuffle); }

    void OnShuffle()
    {
        const auto dogs = Deck().Where(Soon([](const CardData& card) { return IsDog(&card); }));
        if (dogs.size() < 2)
            return;
        const auto smallest =
            std::ranges::min_element(dogs, {}, [](const CardDataPtr& dog) { return Promise::AsItWillBe(dog)->Size(); });
        NonPlayerCardManager::Instance()->VisuallyRemoveCardFromDeck(*smallest);
        Jangle();
    }
};

DEFINE_TAG(TheFarm)

}  // namespace Scrumble::DogTags
