#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each shuffle pays $2 for every Sleepy dog in your deck, then makes one more Sleepy.
class SleepStudy final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerDeckShuffle, &SleepStudy::OnShuffle); }

    void OnShuffle()
    {
        if (const CardDataPtr record = DrawAndDiscard().Dogs().Without(Constants::Traits::Sleepy).Random())
            NonPlayerCardManager::Instance()->AddTraitToCardInDeckEffect(
                record, NonPlayerCardManager::DeckPosition(), NonPlayerCardManager::DeckRevealPositionClose(),
                {Constants::Traits::Sleepy});
        // Whoever is only falling asleep counts from the next shuffle on.
        const int sleepers = CountSleepers(Hand().DrawPile) + CountSleepers(Hand().DiscardPile);
        if (sleepers == 0)
            return;
        PayMoney(2 * sleepers);
        Jangle();
    }
    static int CountSleepers(const std::vector<CardDataPtr>& pile)
    {
        return int(Selection<CardDataPtr>(pile).Dogs().With(Constants::Traits::Sleepy).size());
    }
};

DEFINE_TAG(SleepStudy)

}  // namespace Scrumble::DogTags
