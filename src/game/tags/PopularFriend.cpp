/*
 * Catches dogs whose spawn was started by a Pack trait and adds Extra Good to their record before
 * they appear; spawns of another origin and cards that aren't dogs pass untouched.
 */
#include "game/tags/DogTag.h"
#include "game/yard/traits/Pack.h"

namespace Scrumble::DogTags {

/// Dogs brought in by Pack are Extra Good.
class PopularFriend final : public DogTag {
    void OnTagStart() override { Listen(&PopularFriend::BeforeSpawn); }

    void BeforeSpawn(Spawning::PreSpawnEvent& spawn)
    {
        if (!dynamic_cast<const Pack*>(spawn.Origin.Get()) || !IsDog(spawn.CardData.get()))
            return;
        Jangle();
        spawn.CardData->AddBehaviour(Constants::Traits::ExtraGood);
    }
};

DEFINE_TAG(PopularFriend)

}  // namespace Scrumble::DogTags
