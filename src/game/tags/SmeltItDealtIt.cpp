#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// After each shuffle, you draw every Stinky card.
class SmeltItDealtIt final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerDeckShuffle, &SmeltItDealtIt::OnShuffle, ToPromote); }

    void OnShuffle()
    {
        Jangle();
        const auto isStinky = [](const CardData& card) { return card.HasTrait(Constants::Traits::Stinky); };
        for (const CardDataPtr& record : Selection<CardDataPtr>(Hand().DrawPile).Where(Soon(isStinky)))
            Hand().DrawCard(record);
    }
};

DEFINE_TAG(SmeltItDealtIt)

}  // namespace Scrumble::DogTags
