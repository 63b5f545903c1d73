#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Drawing a Sleepy dog swaps it for a promoted, Fostered copy.
class Daydreamer final : public DogTag {
    void OnTagStart() override { ListenToDraws(&Daydreamer::OnDraw); }

    /// The copy has what other tags change about the card, also those below.
    void OnDraw(Card& drawn)
    {
        AnswerLater([this, card = Ref(&drawn)] {
            if (card)
                Swap(*card);
        });
    }

    void Swap(Card& card)
    {
        // Another tag may be about to send it away for good.
        const CardToBe dog(card.Data());
        if (!dog || !IsDog(&card) || !card.HasTrait(Constants::Traits::Sleepy))
            return;
        Jangle();
        const CardDataPtr dream = dog->Copy();
        dream->Promote();
        dream->AddBehaviour(Constants::Traits::Fostered);
        // It comes from here, also if the tag is sold meanwhile.
        const Vector3 place = Object().Position();
        if (!Hand().InHand(&card) || card.isLeaving) {  // a full hand or another tag discards it already
            GiveCard(dream);
            return;
        }
        NonPlayerCardManager::Instance()->DiscardCardFromHand(
            &card, this, place - Vector3{1, 0, 0},
            [place, dream, promise = Promise::ToCome(dream, Pile::Hand)](Card&) {
                promise->Keep();
                GiveCard(dream, place);
            },
            1.5f);
    }
};

DEFINE_TAG(Daydreamer)

}  // namespace Scrumble::DogTags
