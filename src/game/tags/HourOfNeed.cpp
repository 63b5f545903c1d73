#include "game/run/GoalManager.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// On your last hand, every dog you play is Extra Good and Miniature.
class HourOfNeed final : public DogTag {
    void OnTagStart() override { Listen(&HourOfNeed::BeforeSpawn); }

    void BeforeSpawn(Spawning::PreSpawnEvent& spawn)
    {
        if (GoalManager::Instance()->HandsRemaining != 0 || !IsDog(spawn.CardData.get()))
            return;
        spawn.CardData->AddBehaviour(
            std::vector<std::string>{Constants::Traits::ExtraGood, Constants::Traits::Miniature});
        Jangle();
    }
};

DEFINE_TAG(HourOfNeed)

}  // namespace Scrumble::DogTags
