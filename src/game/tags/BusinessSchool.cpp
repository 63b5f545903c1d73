#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// When a dog in the yard is promoted, you draw a card and get 250 bones.
class BusinessSchool final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnDogPromoted, &BusinessSchool::OnPromotion); }

    void OnPromotion()
    {
        Hand().DrawCard(-1);
        Jangle();
        PayPoints(250);
    }
};

DEFINE_TAG(BusinessSchool)

}  // namespace Scrumble::DogTags
