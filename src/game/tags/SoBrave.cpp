#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Timid dogs pay 100 bones when they arrive.
class SoBrave final : public DogTag {
    void OnTagStart() override { Listen(&SoBrave::OnSpawn); }

    void OnSpawn(Spawning::SpawnEvent& spawn)
    {
        if (!IsDog(spawn.Entity.Get()) || !spawn.Entity->HasTrait(Constants::Traits::Timid))
            return;
        Jangle();
        PayPoints(100);
    }
};

DEFINE_TAG(SoBrave)

}  // namespace Scrumble::DogTags
