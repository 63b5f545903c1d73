#include "game/tags/DogTag.h"
#include "game/yard/traits/Pack.h"

namespace Scrumble::DogTags {

/// Pack dogs bring in a dog of their own size.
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
