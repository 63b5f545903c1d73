#include "game/tags/DogTag.h"

namespace Scrumble {

/// Dogs you draw swap Fleas for Extra Good.
class Pesticide final : public DogTag {
    void OnTagStart() override { ListenToDraws(&Pesticide::OnDraw); }

    void OnDraw(Card& card)
    {
        if (!card.HasTrait(Constants::Traits::Fleas))
            return;
        EditInHand(card, [this](CardData& record) {
            if (!record.HasTrait(Constants::Traits::Fleas))
                return;
            record.RemoveBehaviour(Constants::Traits::Fleas);
            record.AddBehaviour(Constants::Traits::ExtraGood);
            Jangle();
        });
    }
};

DEFINE_TAG(Pesticide)

}  // namespace Scrumble
