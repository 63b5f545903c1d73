#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Zoomy dogs gain a good trait each time they play again.
class RaceAhead final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnZoomyReplay, &RaceAhead::OnReplay); }

    void OnReplay(Ref<YardEntity> dog)
    {
        const std::string trait = dog ? RandomNewTrait(*dog, Constants::Traits::GoodBehaviourKeys()) : "";
        if (trait.empty())
            return;
        dog->AddTrait(trait);
        Jangle();
    }
};

DEFINE_TAG(RaceAhead)

}  // namespace Scrumble::DogTags
