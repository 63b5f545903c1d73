#include "game/tags/DogTag.h"
#include "game/yard/traits/Barky.h"

namespace Scrumble::DogTags {

/// Barky dogs bark harder.
class Supersonic final : public DogTag {
    void OnTagStart() override
    {
        for (const Ref<YardEntity>& dog : Dogs())
            Amplify(*dog);
        Listen(&Supersonic::OnSpawn);
        Listen(GameEvents::OnMerge, &Supersonic::OnMerge);
    }
    void OnSpawn(Spawning::SpawnEvent& spawn)
    {
        if (IsBornDog(*spawn.Entity) && Amplify(*spawn.Entity))
            Jangle();
    }
    /// The new dog was just heard of when it came: merged ones are the loudest.
    void OnMerge(const MergeEventPtr& merge)
    {
        if (Dog* dog = merge->ResultingDog(); dog && Amplify(*dog))
            Jangle();
    }
    /// For good.
    static bool Amplify(YardEntity& dog)
    {
        auto* barky = dog.TryGetTrait<Barky>();
        if (barky)
            barky->barkAdditionalForce += 5;
        return barky != nullptr;
    }
};

DEFINE_TAG(Supersonic)

}  // namespace Scrumble::DogTags
