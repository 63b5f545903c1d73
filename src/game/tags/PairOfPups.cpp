#include "game/tags/BusyCards.h"
#include "game/tags/DogTag.h"

namespace Scrumble {

/// Pairs in your hand are promoted and discarded.
class PairOfPups final : public DogTag {
    static constexpr float kPause = 4;  // until the two have left the hand

    /// Also under a shop.
    void OnStep(float seconds) override
    {
        busy_.Pass(seconds);
        const auto isFree = [&](const Card& card) { return !busy_.Has(card); };
        const auto dogs = HandCards().Dogs().Sized(Constants::ACE_SIZE, Constants::QUEEN_SIZE).Where(isFree);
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
        busy_.Add(pup, kPause);
        pup.isLeaving = true;
        const auto promise = NonPlayerCardManager::Instance()->PromiseChange(
            pup.Data(), [](CardData& record) { record.SetSize(record.Size() + 1); });
        NonPlayerCardManager::Instance()->ModifyCardInHand(
            &pup,
            [self = Ref(this), promise](Card& card) {
                promise->change(*std::exchange(promise->record, nullptr));
                NonPlayerCardManager::Instance()->DiscardCardFromHand(&card, self.Get(), card.Object().Position(), {},
                                                                      1.5f);
            },
            1, false);
    }

    BusyCards busy_;
};

DEFINE_TAG(PairOfPups)

}  // namespace Scrumble
