#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// 3s are Friendly. It jangles for those that come or are merged only.
class FriendlyFolds final : public DogTag {
    static constexpr int kSize = 3;

    void OnTagStart() override
    {
        for (const Ref<YardEntity>& dog : Dogs().Sized(kSize))
            dog->AddTrait(Constants::Traits::Friendly);
        GiveNewOnes([](const ICardEntity& dog) { return dog.Size() == kSize; }, {Constants::Traits::Friendly});
        Listen(GameEvents::OnDogPromoted, &FriendlyFolds::OnDogPromoted);
    }
    void OnDogPromoted(Ref<Dog> dog)
    {
        if (dog && !dog->IsDestroyed() && dog->Size() == kSize)
            dog->AddTrait(Constants::Traits::Friendly);
    }
};

DEFINE_TAG(FriendlyFolds)

}  // namespace Scrumble::DogTags
