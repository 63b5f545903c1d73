#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// 3s are Friendly.
class FriendlyFolds final : public DogTag {
    static constexpr int kSize = 3;

    void OnTagStart() override
    {
        GiveEvery([](const ICardEntity& dog) { return dog.Size() == kSize; }, {Constants::Traits::Friendly});
        Listen(GameEvents::OnDogPromoted, &FriendlyFolds::OnDogPromoted);
    }
    /// Without a jangle: nobody has come.
    void OnDogPromoted(Ref<Dog> dog)
    {
        if (dog && !dog->IsDestroyed() && dog->Size() == kSize)
            dog->AddTrait(Constants::Traits::Friendly);
    }
};

DEFINE_TAG(FriendlyFolds)

}  // namespace Scrumble::DogTags
