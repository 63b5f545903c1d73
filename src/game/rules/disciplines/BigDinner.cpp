/*
 * Picks among the yard's dogs that aren't Royal yet, gives the trait to those chosen, then plays
 * its sounds and ends at once.
 */
#include "foundation/helpers/ListExtensions.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/catalogue/Selection.h"
#include "game/rules/Discipline.h"

namespace Scrumble {

/// Up to five dogs of the yard become Royal.
class BigDinner final : public Discipline {
    std::vector<std::string> Keywords() const override { return {"Royal"}; }
    Color TooltipTextColour() const override { return Constants::GetColour("global/white"); }

    void OnStart() override
    {
        Selection<Ref<YardEntity>> dogs = Dogs().Without(Constants::Traits::Royal);
        // First takes from the front, so the shuffle is what makes the choice random.
        Tamsel::ListExtensions::Shuffle(dogs);
        for (const Ref<YardEntity>& dog : dogs.First(5))
            dog->AddTrait(Constants::Traits::Royal);
        PlaySounds();
        End();
    }
};

DEFINE_CLASS(BigDinner)

}  // namespace Scrumble
