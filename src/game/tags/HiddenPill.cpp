#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Get a Fostered Cheese. Cheese gives dogs every good trait.
class HiddenPill final : public DogTag {
    void OnTagStart() override
    {
        Listen(GameEvents::OnCheeseUsedSuccessfully, &HiddenPill::OnCheese);
        Jangle();
        GiveTrainerCard("Cheese", true);
    }
    void OnCheese(Ref<YardEntity> dog)
    {
        if (!IsDog(dog.Get()))
            return;
        for (const std::string& trait : Constants::Traits::GoodBehaviourKeys())
            dog->AddTrait(trait);
    }
};

DEFINE_TAG(HiddenPill)

}  // namespace Scrumble::DogTags
