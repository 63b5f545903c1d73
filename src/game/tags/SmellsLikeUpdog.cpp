#include "engine/physics/Collider.h"
#include "game/tags/DogTag.h"
#include "game/yard/traits/Zoomy.h"

namespace Scrumble::DogTags {

/// Zoomy dogs play again when they touch the ground.
class SmellsLikeUpdog final : public DogTag {
    /// Also while a panel is open. The Zoomy ones themselves wait for a shop to close.
    void OnStep(float) override
    {
        for (const Ref<YardEntity>& dog : BornDogs().With(Constants::Traits::Zoomy)) {
            const auto isFloor = [](const engine::Collider* other) { return other->Object().tag == "YardFloor"; };
            if (!dog->Body() || !std::ranges::any_of(dog->Body()->Touching(), isFloor))
                continue;
            Jangle();
            dog->TryGetTrait<Zoomy>()->TryZoom();
        }
    }
};

DEFINE_TAG(SmellsLikeUpdog)

}  // namespace Scrumble::DogTags
