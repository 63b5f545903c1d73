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
        const auto sitsInCrate = [](const YardEntity& dog) {  // fleas open it
            return dog.HasTrait(Constants::Traits::Crated) && !dog.HasTrait(Constants::Traits::Fleas);
        };
        // Whoever has found a partner is merging, and refused to the next one.
        for (const Ref<YardEntity>& dog : Dogs().Where(sitsInCrate))
            for (YardEntity* other : Crated::TouchingDogs(*dog))
                if (sitsInCrate(*other) && !other->IsDestroyed()) {
                    const Vector3 middle = (dog->Object().Position() + other->Object().Position()) * 0.5f;
                    MergeManager::Instance()->RegisterMergeCandidate(dog.Get(), other, middle.XY());
                }
    }
};

DEFINE_TAG(OrganisedPlay)

}  // namespace Scrumble::DogTags
