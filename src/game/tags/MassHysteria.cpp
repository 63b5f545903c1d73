#include "engine/objects/World.h"
#include "game/tags/DogTag.h"
#include "game/yard/overflow/DogOverflowingZone.h"

namespace Scrumble::DogTags {

/// The first overflow warning makes every dog in the yard Zoomy. Works once.
class MassHysteria final : public DogTag {
    void OnTagStart() override { zone_ = World::Current().Find<DogOverflowingZone>(); }

    /// Also under a shop.
    void OnFrame(float) override
    {
        if (done_ || !zone_ || !zone_->WarningActive)
            return;
        done_ = true;
        Jangle();
        for (const Ref<YardEntity>& dog : BornDogs())
            dog->AddTrait(Constants::Traits::Zoomy);
        DestroyTag();
    }

    Ref<DogOverflowingZone> zone_;
    bool done_ = false;
};

DEFINE_TAG(MassHysteria)

}  // namespace Scrumble::DogTags
