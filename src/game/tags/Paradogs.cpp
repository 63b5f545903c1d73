#include "engine/objects/World.h"
#include "game/tags/DogTag.h"
#include "game/yard/overflow/DogOverflowingZone.h"
#include "game/yard/traits/Pack.h"

namespace Scrumble::DogTags {

/// While the yard overflows, Pack dogs bring 3 leashes instead of a dog.
class Paradogs final : public DogTag {
    void OnTagStart() override
    {
        Listen(&Paradogs::OnSpawn);
        Listen(Pack::OnPack, &Paradogs::OnPack);
    }
    /// Those who come meanwhile, also if it is over before they act.
    void OnSpawn(Spawning::SpawnEvent& spawn)
    {
        const auto* zone = engine::World::Current().Find<DogOverflowingZone>();
        Pack* pack = zone && zone->WarningActive ? spawn.Entity->TryGetTrait<Pack>() : nullptr;
        if (!pack)
            return;
        Jangle();
        helpers_.emplace_back(pack);
    }
    void OnPack(Pack& pack)
    {
        if (std::erase(helpers_, Ref<Pack>(&pack)) > 0)
            Listen(pack.OverridePackAction, &Paradogs::BringLeashes);
    }
    void BringLeashes(Pack&)
    {
        const auto leashes = TrainerCards().With("Leish");
        if (leashes.empty())
            return;
        Jangle();
        ThrowThree(*leashes.front(), 1);
    }

    std::vector<Ref<Pack>> helpers_;  // who came during an overflow
};

DEFINE_TAG(Paradogs)

}  // namespace Scrumble::DogTags
