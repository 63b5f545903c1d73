/*
 * Waits for the punishment event and pays a flat 20 each time, after a jangle; it keeps no state.
 */
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Missing a goal pays $20.
class Underachiever final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPunished, &Underachiever::OnMissedGoal); }

    void OnMissedGoal()
    {
        Jangle();
        PayMoney(20);
    }
};

DEFINE_TAG(Underachiever)

}  // namespace Scrumble::DogTags
