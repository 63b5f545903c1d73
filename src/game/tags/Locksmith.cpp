/*
 * Polls the yard on each unpaused step and forces open the crates of dogs that touch a Miniature
 * one.
 */
#include "game/tags/DogTag.h"
#include "game/yard/traits/Crated.h"

namespace Scrumble::DogTags {

/// Miniature dogs open every crate they touch, for 100 bones each.
class Locksmith final : public DogTag {
    void OnStep(float) override
    {
        if (Instance().IsPaused())
            return;
        for (const Ref<YardEntity>& dog : Dogs()) {
            auto* crate = dog->TryGetTrait<Crated>();
            // A crate already due for destruction is passed over, or it could pay again.
            if (!crate || crate->QueuedForDestruction())
                continue;
            const auto isSmall = [](const Dog* other) { return other->HasTrait(Constants::Traits::Miniature); };
            // Several small dogs at one crate count once.
            if (!std::ranges::any_of(Crated::TouchingDogs(*dog), isSmall))
                continue;
            Jangle();
            PayPoints(100);
            crate->ForceUnlocked();
        }
    }
};

DEFINE_TAG(Locksmith)

}  // namespace Scrumble::DogTags
