/*
 * Finds the largest dog in the card piles by the size of its base prefab, and lets the card mover
 * show it and add the trait. Without a dog or a mover it only ends.
 */
#include <algorithm>

#include "game/cards/NonPlayerCardManager.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/rules/Discipline.h"
#include "game/run/CardToBe.h"

namespace Scrumble {

/// The largest dog of the deck becomes Royal.
class GrowthSpurt final : public Discipline {
    std::vector<std::string> Keywords() const override { return {"Royal"}; }
    Color TooltipTextColour() const override { return Constants::GetColour("global/white"); }

    void OnStart() override
    {
        const std::vector<CardToBe> dogs = DogsInPiles();
        // Among equals the first wins: with 4, 9 and 9 it is the first 9. With no dogs the result
        // is the end iterator, which must not be read.
        const auto largest = std::ranges::max_element(
            dogs, {}, [](const CardToBe& dog) { return Constants::PrefabToSize(dog->BaseDogPrefab()); });
        NonPlayerCardManager* mover = NonPlayerCardManager::Instance();
        if (largest != dogs.end() && mover) {
            mover->AddTraitToCardInDeckEffect(*largest, NonPlayerCardManager::DeckPosition(),
                                              NonPlayerCardManager::DeckRevealPositionClose(), {"Royal"});
            PlaySounds();
        }
        End();
    }
};

DEFINE_CLASS(GrowthSpurt)

}  // namespace Scrumble
