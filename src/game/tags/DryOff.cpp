#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Drawing a dog with 3 or more traits promotes it, but it loses one of them.
class DryOff final : public DogTag {
    void OnTagStart() override { ListenToDraws(&DryOff::OnDraw); }

    void OnDraw(Card& card)
    {
        if (card.Size() < Constants::ACE_SIZE || card.Size() > Constants::QUEEN_SIZE ||
            card.Data()->Behaviours().size() < 3)
            return;
        const auto lost = std::make_shared<std::string>();  // the same for a save on the way
        EditInHand(
            card,
            [lost](CardData& record) {
                if (lost->empty())
                    *lost = Instance().RandomItem(record.Behaviours());
                const bool isSilent = record.IgnoreModification();
                record.SetIgnoreModification(true);
                record.SetSize(record.Size() + 1);
                record.RemoveBehaviour(*lost);
                record.SetIgnoreModification(isSilent);
                record.AlterCard();
            },
            [this] { Jangle(); });
    }
};

DEFINE_TAG(DryOff)

}  // namespace Scrumble::DogTags
