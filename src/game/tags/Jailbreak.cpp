/*
 * Passes the opening of one dog's crate on to the other crated dogs.
 */
#include "game/tags/DogTag.h"
#include "game/yard/traits/Crated.h"

namespace Scrumble::DogTags {

/// When one crate opens, they all do.
class Jailbreak final : public DogTag {
    void OnTagStart() override { Listen(&Jailbreak::OnUncrated); }

    void OnUncrated(Crated::Event::OnUncrated& crate)
    {
        if (!IsDog(crate.YardEntity.Get()))
            return;
        Jangle();
        // The dog that raised the event is skipped, so only the others are forced open.
        for (const Ref<YardEntity>& dog : Dogs())
            if (auto* other = dog->TryGetTrait<Crated>(); other && dog != crate.YardEntity)
                other->ForceUnlocked();
    }
};

DEFINE_TAG(Jailbreak)

}  // namespace Scrumble::DogTags
