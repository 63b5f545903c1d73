#include "game/catalogue/CardData.h"
#include "game/common/GameEvents.h"
#include "game/rules/Discipline.h"
#include "game/yard/Spawning.h"

namespace Scrumble {

/// Until the next hand, every dog that comes into the yard is Crated.
class Timeout final : public Discipline {
    std::vector<std::string> Keywords() const override { return {"Crated"}; }
    std::string ArtName() const override { return "time_out"; }

    void OnStart() override
    {
        ShowReminder();
        Keep(GameEvents::AddListener(this, &Timeout::CrateDogs));
        LastForHands(1);
        PlaySounds();
    }
    void CrateDogs(Spawning::PreSpawnEvent& spawn)
    {
        if (IsDog(spawn.CardData.get()))
            spawn.CardData->AddBehaviour("Crated");
    }
};

DEFINE_CLASS(Timeout)

}  // namespace Scrumble
