#include "game/tags/DogTag.h"

namespace Scrumble {

/// Drawing a dog with 3 or more traits promotes it, but it loses one of them.
class DryOff final : public DogTag {
    void OnTagStart() override { ListenToDraws(&DryOff::OnDraw); }

    void OnDraw(Card& card)
    {
        if (card.Size() < Constants::ACE_SIZE || card.Size() > Constants::QUEEN_SIZE ||
            card.Data()->Behaviours().size() < 3)
            return;
        EditInHand(card, [this](CardData& record) {
            Jangle();
            const std::string lost = Instance().RandomItem(record.Behaviours());
            record.SetIgnoreModification(true);
            record.SetSize(record.Size() + 1);
            record.RemoveBehaviour(lost);
            record.SetIgnoreModification(false);
            record.AlterCard();
        });
    }
};

DEFINE_TAG(DryOff)

}  // namespace Scrumble
