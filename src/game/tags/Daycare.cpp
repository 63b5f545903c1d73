#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each new hand pays 10 bones for every dog in the yard.
class Daycare final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerHandDrawn, &Daycare::OnNewHand); }

    void OnNewHand()
    {
        const int points = 10 * int(DogsInSight().size());
        if (points == 0)
            return;
        Jangle();
        PayPoints(points);
    }
};

DEFINE_TAG(Daycare)

}  // namespace Scrumble::DogTags
