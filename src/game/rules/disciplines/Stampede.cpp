/*
 * Spawns twelve Aces in one go, each with its own call for card data and its own random place at
 * the top of the playable area, then plays its sounds once and ends.
 */
#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/common/Locator.h"
#include "game/rules/Discipline.h"
#include "game/yard/Spawning.h"

namespace Scrumble {

/// Twelve Royal, Crated Aces drop in.
class Stampede final : public Discipline {
    std::vector<std::string> Keywords() const override { return {"badtraits"}; }

    void OnStart() override
    {
        constexpr int kDogs = 12;
        for (int i = 0; i < kDogs; ++i)
            Spawning::SpawnEntity(CardData::ForDog(Constants::ACE_SIZE, {"Crated", "Royal"}),
                                  Scrumble::Instance().RandomTopPlayablePosition());
        PlaySounds();
        End();
    }
};

DEFINE_CLASS(Stampede)

}  // namespace Scrumble
