#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Dogs with a bad trait are Cool.
class Poochy final : public DogTag {
    void OnTagStart() override
    {
        // Without a jangle: nothing has happened to them.
        for (const Ref<YardEntity>& dog : Dogs())
            if (dog->TryGetBadTraits())
                dog->AddTrait(Constants::Traits::Cool);
        Listen(&Poochy::OnSpawn);
        Listen(&Poochy::OnModified);
    }
    void OnSpawn(Spawning::SpawnEvent& spawn) { Cheer(*spawn.Entity); }
    void OnModified(YardEntity::Events::OnEntityModified& event)
    {
        if (event.Entity)
            Cheer(*event.Entity);
    }
    void Cheer(YardEntity& dog)
    {
        // Cool is no good trait itself.
        if (!IsDog(&dog) || dog.HasTrait(Constants::Traits::Cool) || !dog.TryGetBadTraits())
            return;
        Jangle();
        dog.AddTrait(Constants::Traits::Cool);
    }
};

DEFINE_TAG(Poochy)

}  // namespace Scrumble::DogTags
