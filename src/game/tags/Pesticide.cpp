/*
 * Checks drawn cards for Fleas and edits the matching ones in the hand, swapping the trait in one
 * callback and jangling in a second.
 */
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Dogs you draw swap Fleas for Extra Good.
class Pesticide final : public DogTag {
    void OnTagStart() override { ListenToDraws(&Pesticide::OnDraw); }

    void OnDraw(Card& card)
    {
        if (!card.HasTrait(Constants::Traits::Fleas))
            return;
        // Shared, since both callbacks need it after OnDraw has returned.
        const auto hadFleas = std::make_shared<bool>();
        EditInHand(
            card,
            [hadFleas](CardData& record) {
                *hadFleas = record.HasTrait(Constants::Traits::Fleas);
                // Checked again, as the Fleas may have gone since the draw; then nothing is added
                // and the tag stays silent.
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
