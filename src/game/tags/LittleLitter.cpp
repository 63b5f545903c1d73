#include "game/tags/DogTag.h"
#include "game/yard/traits/Pack.h"

namespace Scrumble::DogTags {

/// Dogs that come with Pack bring in 3 copies of the smallest dog in the yard, with Fleas.
class LittleLitter final : public DogTag {
    void OnTagStart() override { Listen(&LittleLitter::OnSpawn); }

    void OnSpawn(Spawning::SpawnEvent& spawn)
    {
        if (Pack* pack = spawn.Entity->TryGetTrait<Pack>(); pack && IsBornDog(*spawn.Entity))
            Listen(pack->OverridePackAction, &LittleLitter::BringPuppies);
    }
    void BringPuppies(Pack&)
    {
        const auto dogs = Dogs().Sized(Constants::ACE_SIZE, Constants::KING_SIZE).SmallestFirst();
        if (dogs.empty())
            return;
        Jangle();
        ThrowThree(*dogs.front()->EntityData());
    }
};

DEFINE_TAG(LittleLitter)

}  // namespace Scrumble::DogTags
