#include "game/run/GoalManager.h"
#include "game/run/Player.h"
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
        const GoalManager& goals = *GoalManager::Instance();
        const int missing = std::max(goals.CurrentPointsTarget - goals.PlayerPoints, 0);
        const int bones = Instance().Player()->HalvePoints ? 2 * missing : missing;
        PayPoints((bones + 9) / 10 * 10);  // only tens fly, and Double or Nothing leaves fives
        Jangle();
        DestroyTag();
    }

    bool done_ = false;
};

DEFINE_TAG(StarPupil)

}  // namespace Scrumble::DogTags
