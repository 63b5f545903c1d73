#include "game/tags/DogTag.h"
#include "game/yard/MergeManager.h"
#include "game/yard/traits/Crated.h"

namespace Scrumble::DogTags {

/// Crated dogs that touch each other merge, whatever their size.
class OrganisedPlay final : public DogTag {
    void OnStep(float) override
    {
        if (Instance().IsPaused())
            return;
        // In the order of coming. Whoever has found a partner is merging, and refused to the next one.
        const auto dogs = BornDogs().With(Constants::Traits::Crated);
        for (auto dog = dogs.begin(); dog != dogs.end(); ++dog) {
            const std::vector<Dog*> touching = Crated::TouchingDogs(**dog);
            for (auto other = dog + 1; other != dogs.end(); ++other)
                if (std::ranges::count(touching, other->Get()) > 0) {
                    const Vector3 middle = ((*dog)->Object().Position() + (*other)->Object().Position()) * 0.5f;
                    MergeManager::Instance()->RegisterMergeCandidate(dog->Get(), other->Get(), middle.XY());
                }
        }
    }
};

DEFINE_TAG(OrganisedPlay)

}  // namespace Scrumble::DogTags
