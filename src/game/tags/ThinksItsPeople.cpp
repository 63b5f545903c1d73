#include "game/tags/DogTag.h"
#include "game/yard/traits/Pack.h"

namespace Scrumble::DogTags {

/// Pack dogs also bring in a trainer card.
class ThinksItsPeople final : public DogTag {
    void OnTagStart() override { Listen(&ThinksItsPeople::OnSpawn); }

    /// Whoever comes with Pack, also by merging or when it is promoted.
    void OnSpawn(Spawning::SpawnEvent& spawn)
    {
        Pack* pack = IsBornDog(*spawn.Entity) ? spawn.Entity->TryGetTrait<Pack>() : nullptr;
        if (!pack)
            return;
        Jangle();
        const auto worksInTheYard = [](const CardData& card) {
            return card.BaseDogPrefab() != "Ribbon" && card.BaseDogPrefab() != "Scissors";
        };
        const CardDataPtr trainer = TrainerCards().Where(worksInTheYard).Random();
        if (!trainer)
            return;
        const float x = Instance().RandomFloat(-1, 1);
        const float y = Instance().RandomFloat(-1, 1);
        NonPlayerCardManager::Instance()->PlayTemporaryCard(trainer->Copy(), pack, Object().Position(),
                                                            spawn.Entity->Object().Position() + Vector3{x, y});
    }
};

DEFINE_TAG(ThinksItsPeople)

}  // namespace Scrumble::DogTags
