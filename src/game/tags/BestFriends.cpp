#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// When a Friendly dog arrives, all dogs of its size become Friendly.
class BestFriends final : public DogTag {
    void OnTagStart() override { Listen(&BestFriends::OnSpawn); }

    void OnSpawn(Spawning::SpawnEvent& spawn)
    {
        const YardEntity& friendly = *spawn.Entity;
        if (!IsBornDog(friendly) || !friendly.HasTrait(Constants::Traits::Friendly))
            return;
        Jangle();
        for (const Ref<YardEntity>& dog : Dogs().Sized(friendly.Size()))
            dog->AddTrait(Constants::Traits::Friendly);
    }
};

DEFINE_TAG(BestFriends)

}  // namespace Scrumble::DogTags
