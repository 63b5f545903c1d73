#include "game/tags/DogTag.h"
#include "game/yard/traits/Friendly.h"

namespace Scrumble::DogTags {

/// Friendly dogs jump twice as high.
class Excitable final : public DogTag {
    void OnTagStart() override
    {
        Hold(Friendly::JumpsTwiceAsHigh);
        Listen(&Excitable::OnSpawn);
        Listen(GameEvents::OnMerge, &Excitable::OnMerge, ToCopy);
    }
    void OnSpawn(Spawning::SpawnEvent& spawn) { Greet(spawn.Entity.Get()); }
    void OnMerge(const MergeEventPtr& merge) { Greet(merge->ResultingDog()); }
    void Greet(const YardEntity* dog)
    {
        if (IsDog(dog) && dog->HasTrait(Constants::Traits::Friendly))
            Jangle();
    }
};

DEFINE_TAG(Excitable)

}  // namespace Scrumble::DogTags
