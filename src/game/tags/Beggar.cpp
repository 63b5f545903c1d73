#include "game/tags/DogTag.h"
#include "game/yard/traits/Pack.h"

namespace Scrumble::DogTags {

/// Playing a Royal or Stinky dog gives you a Fostered Cheese.
class Beggar final : public DogTag {
    void OnTagStart() override { Listen(&Beggar::OnSpawn); }

    void OnSpawn(Spawning::SpawnEvent& spawn)
    {
        const YardEntity& dog = *spawn.Entity;
        if (!IsPlayedByHand(spawn) && !dynamic_cast<const Pack*>(spawn.Origin.Get()))
            return;
        if (!IsBornDog(dog) || (!dog.HasTrait(Constants::Traits::Royal) && !dog.HasTrait(Constants::Traits::Stinky)))
            return;
        Jangle();
        GiveTrainerCard("Cheese", true);
    }
};

DEFINE_TAG(Beggar)

}  // namespace Scrumble::DogTags
