#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Drawing a Sleepy dog gives you 2 Fostered, Extra Good copies.
class SweetDreams final : public DogTag {
    void OnTagStart() override { ListenToDraws(&SweetDreams::OnDraw); }

    void OnDraw(Card& card)
    {
        if (!card.HasTrait(Constants::Traits::Sleepy))
            return;
        Jangle();
        AnswerLater(ToCopy, [this, dog = card.Data()] { GiveCopies(*dog); });
    }
    /// With what other tags are about to change.
    void GiveCopies(const CardData& dog)
    {
        const CardDataPtr later = Promise::AsItWillBe(dog.EntityData());
        for (int i = 0; i < 2; ++i) {
            const CardDataPtr copy = (later ? *later : dog).Copy();
            copy->OwnComponentValues();
            copy->AddBehaviour(Constants::Traits::Fostered);
            copy->AddBehaviour(Constants::Traits::ExtraGood);
            GiveCard(copy);
        }
    }
};

DEFINE_TAG(SweetDreams)

}  // namespace Scrumble::DogTags
