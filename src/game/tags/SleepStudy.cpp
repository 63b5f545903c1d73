#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each shuffle pays $2 for every Sleepy dog in your deck, then makes one more Sleepy.
class SleepStudy final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerDeckShuffle, &SleepStudy::OnShuffle, ToGive); }

    void OnShuffle()
    {
        const auto dogs = DrawAndDiscard().Dogs();
        if (const CardDataPtr record = dogs.Without(Constants::Traits::Sleepy).Random())
            GiveTraitsInDeck(record, {Constants::Traits::Sleepy});
        // That one counts from the next shuffle on.
        const int sleepers = int(dogs.With(Constants::Traits::Sleepy).size());
        if (sleepers == 0)
            return;
        PayMoney(2 * sleepers);
        Jangle();
    }
};

DEFINE_TAG(SleepStudy)

}  // namespace Scrumble::DogTags
