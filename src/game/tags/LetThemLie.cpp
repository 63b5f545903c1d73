#include "game/run/Player.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each shuffle pays 80 bones for every Sleepy dog in your deck.
class LetThemLie final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerDeckShuffle, &LetThemLie::OnShuffle); }

    void OnShuffle()
    {
        const Selection<CardDataPtr> cards(Instance().Player()->Deck());  // as they are by now
        const int points = 80 * int(cards.With(Constants::Traits::Sleepy).size());
        if (points == 0)
            return;
        PayPoints(points);
        Jangle();
    }
};

DEFINE_TAG(LetThemLie)

}  // namespace Scrumble::DogTags
