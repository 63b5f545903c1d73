#include "game/run/Player.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// After each shuffle, you draw every Stinky card.
class SmeltItDealtIt final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerDeckShuffle, &SmeltItDealtIt::OnShuffle); }

    void OnShuffle()
    {
        Jangle();
        // In the order of the deck: the hand may have no room for all of them.
        for (const CardDataPtr& record :
             Selection<CardDataPtr>(Instance().Player()->Deck()).With(Constants::Traits::Stinky))
            if (std::ranges::count(Hand().DrawPile, record) > 0)
                Hand().DrawCard(record);
    }
};

DEFINE_TAG(SmeltItDealtIt)

}  // namespace Scrumble::DogTags
