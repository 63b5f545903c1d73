#include "game/run/Player.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// The biggest dogs in your deck become Extra Good Showdogs when you draw them.
class BornToLead final : public DogTag {
    void OnTagStart() override
    {
        NoteLargest();
        Listen(GameEvents::OnCardModified, &BornToLead::NoteLargest);
        Listen(GameEvents::OnAddCardToPlayerDeck, &BornToLead::NoteLargest);
        ListenToDraws(&BornToLead::OnDraw);
    }
    /// It stays the measure when that dog has left.
    void NoteLargest()
    {
        for (const CardDataPtr& record : Instance().Player()->Deck())
            largest_ = std::max(largest_, record->SizeInternal());
    }
    void OnDraw(Card& card)
    {
        NoteLargest();
        const CardData& record = *card.Data();
        if (record.SizeInternal() < largest_ ||
            (record.HasTrait(Constants::Traits::ExtraGood) && record.HasTrait(Constants::Traits::Showdog)))
            return;
        Jangle();
        EditInHand(card, [](CardData& leader) {
            leader.AddBehaviour(Constants::Traits::Showdog);
            leader.AddBehaviour(Constants::Traits::ExtraGood);
        });
    }

    int largest_ = Constants::ACE_SIZE;
};

DEFINE_TAG(BornToLead)

}  // namespace Scrumble::DogTags
