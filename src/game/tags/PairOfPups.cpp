#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Pairs in your hand are promoted and discarded.
class PairOfPups final : public DogTag {
    /// Also under a shop.
    void OnStep(float) override
    {
        const auto dogs = HandCards().Dogs().Sized(Constants::ACE_SIZE, Constants::QUEEN_SIZE);
        for (const Selection<Ref<Card>>& same : dogs.BySize())
            for (std::size_t i = 0; i + 1 < same.size(); i += 2) {
                Jangle();
                SendOff(*same[i]);
                SendOff(*same[i + 1]);
            }
    }
    /// They go on though the tag may be sold meanwhile.
    void SendOff(Card& pup)
    {
        pup.isLeaving = true;
        const auto promise = Promise::ToChange(pup.Data(), [](CardData& dog) { dog.Promote(); });
        NonPlayerCardManager::Instance()->ModifyCardInHand(
            &pup,
            [self = Ref(this), promise](Card& card) {
                promise->Keep();
                card.isLeaving = false;
                NonPlayerCardManager::Instance()->DiscardCardFromHand(&card, self.Get(), card.Object().Position(), {},
                                                                      1.5f);
            },
            1);
    }
};

DEFINE_TAG(PairOfPups)

}  // namespace Scrumble::DogTags
