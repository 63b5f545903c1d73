#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each new hand pays 20 bones for every dog in your draw pile.
class PackStrong final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerHandDrawn, &PackStrong::OnNewHand); }

    void OnNewHand()
    {
        const int dogs = int(Selection<CardDataPtr>(Hand().DrawPile).Dogs().size());
        if (dogs == 0)
            return;
        PayPoints(20 * dogs);
        Jangle();
    }
};

DEFINE_TAG(PackStrong)

}  // namespace Scrumble::DogTags
