/*
 * Pays a flat 50 bones on every dig, whatever the dig turns up.
 */
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each dig pays 50 bones.
class BuriedTreasure final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnDigCalled, &BuriedTreasure::OnDig); }

    void OnDig()
    {
        Jangle();
        PayPoints(50);
    }
};

DEFINE_TAG(BuriedTreasure)

}  // namespace Scrumble::DogTags
