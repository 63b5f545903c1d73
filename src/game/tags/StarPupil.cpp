#include "game/run/GoalManager.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// The next Extra Good dog completes your goal. Works once.
class StarPupil final : public DogTag {
    void OnTagStart() override { Listen(&StarPupil::OnSpawn); }

    void OnSpawn(Spawning::SpawnEvent& spawn)
    {
        if (done_ || !IsDog(spawn.Entity.Get()) || !spawn.Entity->HasTrait(Constants::Traits::ExtraGood))
            return;
        done_ = true;
        if (!GoalManager::PedigreeMode())
            GoalManager::Instance()->TriggerReward();
        Jangle();
        DestroyTag();
    }

    bool done_ = false;
};

DEFINE_TAG(StarPupil)

}  // namespace Scrumble::DogTags
