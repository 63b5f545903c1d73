#include "game/tags/DogTag.h"
#include "game/yard/traits/Pack.h"

namespace Scrumble::DogTags {

/// Dogs that come with Pack bring in a dog of their own size, or any other if none is left to draw.
class DynamicDuo final : public DogTag {
    void OnTagStart() override { Listen(&DynamicDuo::OnSpawn); }

    void OnSpawn(Spawning::SpawnEvent& spawn)
    {
        Pack* pack = IsDog(spawn.Entity.Get()) ? spawn.Entity->TryGetTrait<Pack>() : nullptr;
        if (!pack)
            return;
        Jangle();
        pack->SearchFilter = std::to_string(spawn.Entity->Size());
    }
};

DEFINE_TAG(DynamicDuo)

}  // namespace Scrumble::DogTags
