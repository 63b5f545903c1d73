#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Drawing a Sleepy dog swaps it for a promoted, Fostered copy.
class Daydreamer final : public DogTag {
    void OnTagStart() override { ListenToDraws(&Daydreamer::OnDraw); }

    void OnDraw(Card& card)
    {
        if (!IsDog(&card) || !card.HasTrait(Constants::Traits::Sleepy))
            return;
        Jangle();
        // The copy comes from here, also if the tag is sold meanwhile.
        const Vector3 place = Object().Position();
        if (!Hand().InHand(&card)) {  // a full hand discards it already
            GiveCard(DreamOf(*card.Data()), place);
            return;
        }
        const auto promise = Promise::ToCome(DreamOf(*card.Data()), Pile::Hand);
        NonPlayerCardManager::Instance()->DiscardCardFromHand(
            &card, this, place - Vector3{1, 0, 0},
            [place, promise, record = card.Data()](Card&) {
                promise->Keep();
                GiveCard(DreamOf(*record), place);
            },
            1.5f);
    }
    static CardDataPtr DreamOf(const CardData& record)
    {
        const CardDataPtr dream = record.Copy();
        dream->Promote();
        dream->AddBehaviour(Constants::Traits::Fostered);
        return dream;
    }
};

DEFINE_TAG(Daydreamer)

}  // namespace Scrumble::DogTags
