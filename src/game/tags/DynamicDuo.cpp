#include "game/tags/DogTag.h"
#include "game/yard/traits/Pack.h"

namespace Scrumble::DogTags {

/// Pack dogs bring in a dog of their own size, or any other if none is left to draw.
class DynamicDuo final : public DogTag {
    void OnTagStart() override { Listen(Pack::OnPack, &DynamicDuo::OnPack); }

    void OnPack(Pack& pack)
    {
        Jangle();
        pack.SearchFilter = std::to_string(pack.ThisEntity()->Size());
    }
};

DEFINE_TAG(DynamicDuo)

}  // namespace Scrumble::DogTags
