/*
 * Answers spawn events: an entity that is no dog, or isn't Fostered at that moment, passes without
 * a jangle or a payout.
 */
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Fostered dogs pay $5 when they arrive.
class Shelter final : public DogTag {
    void OnTagStart() override { Listen(&Shelter::OnSpawn); }

    void OnSpawn(Spawning::SpawnEvent& spawn)
    {
        if (!IsDog(spawn.Entity.Get()) || !spawn.Entity->HasTrait(Constants::Traits::Fostered))
            return;
        Jangle();
        PayMoney(5);
    }
};

DEFINE_TAG(Shelter)

}  // namespace Scrumble::DogTags
