#include "game/tags/DogTag.h"
#include "game/yard/traits/Zoomy.h"

namespace Scrumble::DogTags {

/// Each shuffle makes every Zoomy dog in the yard play again.
class Squirrel final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerDeckShuffle, &Squirrel::OnShuffle); }

    void OnShuffle()
    {
        for (const Ref<YardEntity>& dog : BornDogs().With(Constants::Traits::Zoomy)) {
            Jangle();
            dog->TryGetTrait<Zoomy>()->TryZoom();
        }
    }
};

DEFINE_TAG(Squirrel)

}  // namespace Scrumble::DogTags
