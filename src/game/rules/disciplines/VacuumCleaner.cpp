#include <algorithm>

#include "engine/base/Random.h"
#include "game/catalogue/CardData.h"
#include "game/common/Locator.h"
#include "game/rules/Discipline.h"
#include "game/yard/Spawning.h"

namespace Scrumble {

/// A Timid, Royal dog of a size from 4 to 7 drops in.
class VacuumCleaner final : public Discipline {
    std::vector<std::string> Keywords() const override { return {"Timid", "Royal"}; }

    void OnStart() override
    {
        Locator& game = Scrumble::Instance();
        const int size = game.RandomInt(4, 8);
        Vector3 place = game.RandomTopPlayablePosition();
        place.x += engine::Sparkle::RandomFloat(-1, 1);
        place.y += engine::Sparkle::RandomFloat(-0.2f, 0.2f);
        // Beyond the walls the dog would be lost.
        place.x = std::clamp(place.x, game.PlayableArea().x, game.PlayableArea().XMax());
        Spawning::SpawnEntity(CardData::ForDog(size, {"Timid", "Royal"}), place);
        PlaySounds();
        End();
    }
};

DEFINE_CLASS(VacuumCleaner)

}  // namespace Scrumble
