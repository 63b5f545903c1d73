/*
 * Gives qualifying dogs a small fixed mass, both those present at the start and those that spawn
 * later, and lists them so that the end can undo it.
 */
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Stinky dogs weigh almost nothing.
class Lightheaded final : public DogTag {
    void OnTagStart() override
    {
        Listen(&Lightheaded::OnSpawn);
        for (const Ref<YardEntity>& dog : YardEntity::ActiveEntities())
            if (dog)
                MakeLight(*dog);
    }
    void OnTagDestroy() override
    {
        // A listed dog may be gone by now, or without a body.
        for (const Ref<YardEntity>& dog : light_)
            if (dog && dog->Body())
                dog->Body()->SetAutoMass(true);
    }

    void OnSpawn(Spawning::SpawnEvent& spawn) { MakeLight(*spawn.Entity); }
    void MakeLight(YardEntity& dog)
    {
        // Sleepy wins: a dog with both traits keeps its mass.
        if (!dog.HasTrait(Constants::Traits::Stinky) || dog.HasTrait(Constants::Traits::Sleepy) || !dog.Body())
            return;
        dog.Body()->SetMass(0.5f);
        light_.emplace_back(&dog);
    }

    std::vector<Ref<YardEntity>> light_;
};

DEFINE_TAG(Lightheaded)

}  // namespace Scrumble::DogTags
