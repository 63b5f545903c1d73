#include "engine/objects/World.h"
#include "game/tags/DogTag.h"
#include "game/yard/overflow/DogOverflowingZone.h"
#include "game/yard/traits/Pack.h"

namespace Scrumble::DogTags {

/// While the yard overflows, Pack dogs bring 3 leashes instead of a dog.
class Paradogs final : public DogTag {
    void OnTagStart() override { Listen(Pack::OnPack, &Paradogs::OnPack); }

    void OnPack(Pack& pack)
    {
        const auto* zone = engine::World::Current().Find<DogOverflowingZone>();
        if (zone && zone->WarningActive)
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
};

DEFINE_TAG(Paradogs)

}  // namespace Scrumble::DogTags
