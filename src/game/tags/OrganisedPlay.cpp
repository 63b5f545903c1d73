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
        // Whoever has found a partner is merging, and refused to the next one.
        for (const Ref<YardEntity>& dog : Dogs().With(Constants::Traits::Crated))
            for (YardEntity* other : Crated::TouchingDogs(*dog))
                if (other->HasTrait(Constants::Traits::Crated) && !other->IsDestroyed()) {
                    const Vector3 middle = (dog->Object().Position() + other->Object().Position()) * 0.5f;
                    MergeManager::Instance()->RegisterMergeCandidate(dog.Get(), other, middle.XY());
                }
    }
};

DEFINE_TAG(OrganisedPlay)

}  // namespace Scrumble::DogTags
