#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// After each shuffle, you draw every Stinky card.
class SmeltItDealtIt final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerDeckShuffle, &SmeltItDealtIt::OnShuffle, ToTake); }

    void OnShuffle()
    {
        Jangle();
        for (const CardDataPtr& record : Selection<CardDataPtr>(Hand().DrawPile).With(Constants::Traits::Stinky))
            Hand().DrawCard(record);
    }
};

DEFINE_TAG(SmeltItDealtIt)

}  // namespace Scrumble::DogTags
