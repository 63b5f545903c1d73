#include "game/rules/disciplines/Rock.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Rocks are Miniature.
class Pebbles final : public DogTag {
    void OnTagStart() override
    {
        for (const Ref<YardEntity>& rock : Rocks())
            Shrink(*rock);
        Listen(&Pebbles::OnSpawn);
        Listen(&Pebbles::OnModified);
    }
    void OnSpawn(Spawning::SpawnEvent& spawn)
    {
        if (IsType<Rock>(spawn.Entity.Get()))
            Shrink(*spawn.Entity);
    }
    /// A 2 becomes one for whoever begins to squint.
    void OnModified(YardEntity::Events::OnEntityModified& event)
    {
        if (IsType<Rock>(event.Entity.Get()) && !event.Entity->HasTrait(Constants::Traits::Miniature))
            Shrink(*event.Entity);
    }
    void Shrink(YardEntity& rock)
    {
        Jangle();
        rock.AddTrait(Constants::Traits::Miniature);
    }
};

DEFINE_TAG(Pebbles)

}  // namespace Scrumble::DogTags
