#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Dogs you draw swap Fleas for Extra Good.
class Pesticide final : public DogTag {
    void OnTagStart() override { ListenToDraws(&Pesticide::OnDraw, ToGive); }

    /// Also the Fleas that it is just catching.
    void OnDraw(Card& card)
    {
        const CardToBe dog(card.Data());
        if (!dog || !dog->HasTrait(Constants::Traits::Fleas))
            return;
        const auto hadFleas = std::make_shared<bool>();
        EditInHand(
            card,
            [hadFleas](CardData& record) {
                *hadFleas = record.HasTrait(Constants::Traits::Fleas);
                if (!*hadFleas)
                    return;
                record.RemoveBehaviour(Constants::Traits::Fleas);
                record.AddBehaviour(Constants::Traits::ExtraGood);
            },
            [this, hadFleas] {
                if (*hadFleas)
                    Jangle();
            });
    }
};

DEFINE_TAG(Pesticide)

}  // namespace Scrumble::DogTags
