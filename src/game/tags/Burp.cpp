#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Cheese also promotes Royal and Stinky dogs.
class Burp final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnCheeseUsedSuccessfully, &Burp::OnCheese); }

    void OnCheese(Ref<YardEntity> dog)
    {
        if (dog && (dog->HasTrait(Constants::Traits::Royal) || dog->HasTrait(Constants::Traits::Stinky)))
            Promote(*dog);
    }
};

DEFINE_TAG(Burp)

}  // namespace Scrumble::DogTags
