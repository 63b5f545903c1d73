#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each shuffle pays 80 bones for every Sleepy dog in your deck.
class LetThemLie final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerDeckShuffle, &LetThemLie::OnShuffle); }

    void OnShuffle()
    {
        const int points = 80 * int(Deck().With(Constants::Traits::Sleepy).size());
        if (points == 0)
            return;
        PayPoints(points);
        Jangle();
    }
};

DEFINE_TAG(LetThemLie)

}  // namespace Scrumble::DogTags
