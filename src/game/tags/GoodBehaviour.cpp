#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Dogs with a bad trait pay 50 bones when they arrive.
class GoodBehaviour final : public DogTag {
    void OnTagStart() override { Listen(&GoodBehaviour::OnSpawn); }

    void OnSpawn(Spawning::SpawnEvent& spawn)
    {
        if (!IsBornDog(*spawn.Entity) || !spawn.Entity->TryGetBadTraits())
            return;
        Jangle();
        PayPoints(50);
    }
};

DEFINE_TAG(GoodBehaviour)

}  // namespace Scrumble::DogTags
