/*
 * Answers the draw of a Sleepy card with two gifts built from that card's data.
 */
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
        for (int i = 0; i < 2; ++i) {
            const CardDataPtr copy = card.Data()->Copy();
            // Each round makes its own copy, so the two traits are added to the gifts and not to
            // the drawn card.
            copy->OwnComponentValues();
            copy->AddBehaviour(Constants::Traits::Fostered);
            copy->AddBehaviour(Constants::Traits::ExtraGood);
            GiveCard(copy);
        }
    }
};

DEFINE_TAG(SweetDreams)

}  // namespace Scrumble::DogTags
