/*
 * Shuffles the dogs in the card piles, takes the first with neither trait and has the card mover
 * add both to it. If every dog has at least one of them, the front of the shuffled list is taken,
 * so the choice is still random.
 */
#include <algorithm>

#include "foundation/helpers/ListExtensions.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/catalogue/CardData.h"
#include "game/rules/Discipline.h"
#include "game/run/CardToBe.h"

namespace Scrumble {

/// A dog of the deck becomes Crated and Timid; one that is neither, if there is any.
class SeparationAnxiety final : public Discipline {
    std::vector<std::string> Keywords() const override { return {"Crated", "Timid"}; }
    Color TooltipTextColour() const override { return Constants::GetColour("global/white"); }

    void OnStart() override
    {
        std::vector<CardToBe> dogs = DogsInPiles();
        Tamsel::ListExtensions::Shuffle(dogs);
        const auto calm = std::ranges::find_if(
            dogs, [](const CardToBe& dog) { return !dog->HasTrait("Crated") && !dog->HasTrait("Timid"); });
        NonPlayerCardManager* mover = NonPlayerCardManager::Instance();
        // Front needs a dog in the list, so an empty one is ruled out here; then only End runs.
        if (!dogs.empty() && mover) {
            mover->AddTraitToCardInDeckEffect(calm != dogs.end() ? *calm : dogs.front(),
                                              NonPlayerCardManager::DeckPosition(),
                                              NonPlayerCardManager::DeckRevealPositionClose(), {"Crated", "Timid"});
            PlaySounds();
        }
        End();
    }
};

DEFINE_CLASS(SeparationAnxiety)

}  // namespace Scrumble
