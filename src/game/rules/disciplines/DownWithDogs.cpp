#include "game/catalogue/CardData.h"
#include "game/common/GameEvents.h"
#include "game/rules/Discipline.h"
#include "game/yard/Spawning.h"

namespace Scrumble {

/// For five hands, every dog that comes into the yard has Fleas.
class DownWithDogs final : public Discipline {
    std::vector<std::string> Keywords() const override { return {"Fleas"}; }

    void OnStart() override
    {
        ShowReminder();
        Keep(GameEvents::AddListener(this, &DownWithDogs::AddFleasToDogs));
        LastForHands(5);
    }
    void AddFleasToDogs(Spawning::PreSpawnEvent& spawn)
    {
        if (IsDog(spawn.CardData.get()))
            spawn.CardData->AddBehaviour("Fleas");
    }
};

DEFINE_CLASS(DownWithDogs)

}  // namespace Scrumble
