#include "engine/objects/World.h"
#include "game/tags/DogTag.h"
#include "game/yard/overflow/DogOverflowingZone.h"
#include "game/yard/traits/Pack.h"

namespace Scrumble::DogTags {

/// Pack dogs that come while the yard overflows bring 3 leashes instead of a dog.
class Paradogs final : public DogTag {
    void OnTagStart() override { Listen(&Paradogs::OnSpawn); }

    /// They do so also if it is over before they act.
    void OnSpawn(Spawning::SpawnEvent& spawn)
    {
        const auto* zone = engine::World::Current().Find<DogOverflowingZone>();
        Pack* pack = zone && zone->WarningActive ? spawn.Entity->TryGetTrait<Pack>() : nullptr;
        if (!pack || !IsBornDog(*spawn.Entity))
            return;
        Jangle();
        Listen(pack->OverridePackAction, &Paradogs::BringLeashes);
    }
    void BringLeashes(Pack&)
    {
        const auto leashes = TrainerCards().With("Leish");
        if (leashes.empty())
            return;
        Jangle();
        ThrowThree(*leashes.front(), 1);
    }
};

DEFINE_TAG(Paradogs)

}  // namespace Scrumble::DogTags
