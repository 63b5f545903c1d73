#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// After each shuffle, you draw 2 more cards.
class LittleTreat final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerDeckShuffle, &LittleTreat::OnShuffle); }

    void OnShuffle()
    {
        Jangle();
        Hand().DrawCard(-1);
        Hand().DrawCard(-1);
    }
};

DEFINE_TAG(LittleTreat)

}  // namespace Scrumble::DogTags
