/*
 * Picks the trait to lose as soon as the card is drawn, then hands EditInHand the change to the
 * record and the jangle as two separate callbacks.
 */
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Drawing a dog with 3 or more traits promotes it, but it loses one of them.
class DryOff final : public DogTag {
    void OnTagStart() override { ListenToDraws(&DryOff::OnDraw); }

    void OnDraw(Card& card)
    {
        // The range ends at the queen, so a king keeps its size and traits.
        if (card.Size() < Constants::ACE_SIZE || card.Size() > Constants::QUEEN_SIZE ||
            card.Data()->Behaviours().size() < 3)
            return;
        const std::string lost = Instance().RandomItem(card.Data()->Behaviours());
        EditInHand(
            card,
            [lost](CardData& record) {
                // Both changes run with the flag set. Its earlier value is put back before
                // AlterCard, which so runs under the record's own setting.
                const bool isSilent = record.IgnoreModification();
                record.SetIgnoreModification(true);
                record.Promote();
                record.RemoveBehaviour(lost);
                record.SetIgnoreModification(isSilent);
                record.AlterCard();
            },
            [this] { Jangle(); });
    }
};

DEFINE_TAG(DryOff)

}  // namespace Scrumble::DogTags
