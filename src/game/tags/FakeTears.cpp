/*
 * Counts Showdogs as they spawn and asks for a deck shuffle at the 3rd, 6th, 9th and so on.
 */
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Every third Showdog shuffles your deck.
class FakeTears final : public DogTag {
    void OnTagStart() override { Listen(&FakeTears::OnSpawn); }

    void OnSpawn(Spawning::SpawnEvent& spawn)
    {
        if (!IsDog(spawn.Entity.Get()) || !spawn.Entity->HasTrait(Constants::Traits::Showdog))
            return;
        Jangle();
        // Increments before the test, so the dog that just came is included.
        if (++showdogs_ % 3 == 0)
            Hand().AwaitDeckShuffle();
    }

    int showdogs_ = 0;
};

DEFINE_TAG(FakeTears)

}  // namespace Scrumble::DogTags
