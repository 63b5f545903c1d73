#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Three dogs of one size in your hand pay 1,000 bones. Two of them are discarded.
class ThreeOfAHound final : public DogTag {
    /// Also under a shop.
    void OnStep(float seconds) override
    {
        std::erase_if(resting_, [&](auto& one) { return (one.second -= seconds) <= 0; });
        const auto isFree = [&](const Card& card) {
            return std::ranges::none_of(resting_, [&](const auto& one) { return one.first.Get() == &card; });
        };
        const auto dogs = HandCards().Dogs().Sized(Constants::ACE_SIZE, Constants::QUEEN_SIZE).Where(isFree);
        for (const Selection<Ref<Card>>& same : dogs.BySize())
            for (std::size_t i = 0; i + 2 < same.size(); i += 3) {
                Jangle();
                PayPoints(1000);
                resting_.emplace_back(same[i], 1.0f);
                Discard(*same[i + 1]);
                Discard(*same[i + 2]);
            }
    }
    void Discard(Card& card)
    {
        NonPlayerCardManager::Instance()->DiscardCardFromHand(&card, this, Object().Position() - Vector3{1, 0, 0}, {},
                                                              1.5f);
    }

    /// Those that stayed in the hand, and for how many seconds they don't count.
    std::vector<std::pair<Ref<Card>, float>> resting_;
};

DEFINE_TAG(ThreeOfAHound)

}  // namespace Scrumble::DogTags
