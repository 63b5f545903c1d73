#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Every dog is Extra Good.
class Fact final : public DogTag {
    void OnTagStart() override
    {
        GiveEvery([](const ICardEntity&) { return true; }, {Constants::Traits::ExtraGood});
        Listen(&Fact::OnSpawn);
    }
    /// Those that are promoted come without being asked before.
    void OnSpawn(Spawning::SpawnEvent& spawn)
    {
        if (!IsDog(spawn.Entity.Get()))
            return;
        Jangle();
        spawn.Entity->AddTrait(Constants::Traits::ExtraGood);
    }
};

DEFINE_TAG(Fact)

}  // namespace Scrumble::DogTags
