#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// When a Zoomy dog plays again, you also get a Fostered copy of it.
class AfterImage final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnZoomyReplay, &AfterImage::OnReplay); }

    void OnReplay(Ref<YardEntity> dog)
    {
        if (!dog)
            return;
        const CardDataPtr record = dog->CreateCopy();
        record->AddBehaviour(Constants::Traits::Fostered);
        GiveCard(record, dog->Object().Position());
    }
};

DEFINE_TAG(AfterImage)

}  // namespace Scrumble::DogTags
