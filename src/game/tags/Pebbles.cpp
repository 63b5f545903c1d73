/*
 * Gives Miniature to the rocks already in the yard when the tag starts, then to those that spawn
 * later.
 */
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
    }
    void OnSpawn(Spawning::SpawnEvent& spawn)
    {
        if (IsType<Rock>(spawn.Entity.Get()))
            Shrink(*spawn.Entity);
    }
    void Shrink(YardEntity& rock)
    {
        // Sounds once per rock, so three rocks at the start make three jangles.
        Jangle();
        rock.AddTrait(Constants::Traits::Miniature);
    }
};

DEFINE_TAG(Pebbles)

}  // namespace Scrumble::DogTags
