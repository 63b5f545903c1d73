#include "game/tags/BusyCards.h"
#include "game/tags/DogTag.h"

namespace Scrumble {

/// Three dogs of one size in your hand pay 1,000 bones. Two of them are discarded.
class ThreeOfAHound final : public DogTag {
    /// Also under a shop.
    void OnStep(float seconds) override
    {
        busy_.Pass(seconds);
        const auto isFree = [&](const Card& card) { return !busy_.Has(card); };
        const auto dogs = HandCards().Dogs().Sized(Constants::ACE_SIZE, Constants::QUEEN_SIZE).Where(isFree);
        for (const Selection<Ref<Card>>& same : dogs.BySize())
            for (std::size_t i = 0; i + 2 < same.size(); i += 3) {
                Jangle();
                PayPoints(1000);
                busy_.Add(*same[i], 1);
                Discard(*same[i + 1]);
                Discard(*same[i + 2]);
            }
    }
    void Discard(Card& card)
    {
        busy_.Add(card, 10);  // longer than its way to the pile
        NonPlayerCardManager::Instance()->DiscardCardFromHand(&card, this, Object().Position() - Vector3{1, 0, 0}, {},
                                                              1.5f);
    }

    BusyCards busy_;
};

DEFINE_TAG(ThreeOfAHound)

}  // namespace Scrumble
