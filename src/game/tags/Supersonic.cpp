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
        Listen(&Supersonic::OnModified);
        Listen(GameEvents::OnMerge, &Supersonic::OnMerge, ToCopy);
    }
    void OnSpawn(Spawning::SpawnEvent& spawn)
    {
        if (IsDog(spawn.Entity.Get()) && Amplify(*spawn.Entity))
            Jangle();
    }
    /// Some become Barky only in the yard.
    void OnModified(YardEntity::Events::OnEntityModified& event)
    {
        const Barky* barky = IsDog(event.Entity.Get()) ? event.Entity->TryGetTrait<Barky>() : nullptr;
        if (barky && barky->barkAdditionalForce == 0 && Amplify(*event.Entity))
            Jangle();
    }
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
