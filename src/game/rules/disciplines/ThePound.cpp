/*
 * Adds Crated to the dogs that are in the yard at this moment and ends at once, so dogs that
 * arrive afterwards are not touched.
 */
#include "game/catalogue/ConstantsTraits.h"
#include "game/catalogue/Selection.h"
#include "game/rules/Discipline.h"

namespace Scrumble {

/// Every dog of the yard is Crated.
class ThePound final : public Discipline {
    std::vector<std::string> Keywords() const override { return {"Yard", "Crated"}; }

    void OnStart() override
    {
        PlaySounds();
        for (const Ref<YardEntity>& dog : Dogs())
            dog->AddTrait(Constants::Traits::Crated);
        End();
    }
};

DEFINE_CLASS(ThePound)

}  // namespace Scrumble
