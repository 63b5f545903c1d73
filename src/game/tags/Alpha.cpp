#include "game/tags/DogTag.h"
#include "game/yard/traits/Pack.h"

namespace Scrumble::DogTags {

/// When Pack brings in an 8 or bigger, your deck is shuffled.
class Alpha final : public DogTag {
    void OnTagStart() override { Listen(&Alpha::OnSpawn); }

    void OnSpawn(Spawning::SpawnEvent& spawn)
    {
        if (!dynamic_cast<const Pack*>(spawn.Origin.Get()) || !IsDog(spawn.Entity.Get()) || spawn.Entity->Size() < 8)
            return;
        Jangle();
        Hand().AwaitDeckShuffle();
    }
};

DEFINE_TAG(Alpha)

}  // namespace Scrumble::DogTags
