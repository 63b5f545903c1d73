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
        // It comes from here, also if the tag is sold meanwhile.
        Afterwards::Do(ToCopy, [self = Ref(this), drawn = Ref(&card), place = Object().Position()] {
            if (drawn)
                Swap(self, *drawn, place);
        });
    }
    static void Swap(const Ref<Daydreamer>& self, Card& card, Vector3 place)
    {
        // With what other tags are about to change; one of them may send it away for good.
        const CardDataPtr later = Promise::AsItWillBe(card.Data());
        if (!later)
            return;
        const CardDataPtr dream = later->Copy();
        dream->Promote();
        dream->AddBehaviour(Constants::Traits::Fostered);
        if (!Hand().InHand(&card) || card.isLeaving) {  // a full hand or another tag discards it already
            GiveCard(dream, place);
            return;
        }
        NonPlayerCardManager::Instance()->DiscardCardFromHand(
            &card, self.Get(), place - Vector3{1, 0, 0},
            [place, dream, promise = Promise::ToCome(dream, Pile::Hand)](Card&) {
                promise->Keep();
                GiveCard(dream, place);
            },
            1.5f);
    }
};

DEFINE_TAG(Daydreamer)

}  // namespace Scrumble::DogTags
