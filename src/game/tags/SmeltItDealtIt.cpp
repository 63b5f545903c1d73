#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// After each shuffle, you draw every Stinky card.
class SmeltItDealtIt final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerDeckShuffle, &SmeltItDealtIt::OnShuffle, ToTake); }

    void OnShuffle()
    {
        Jangle();
        for (const CardToBe& card : CardToBe::InDrawPile().With(Constants::Traits::Stinky))
            Hand().DrawCardByID(card->IDName());
    }
};

DEFINE_TAG(SmeltItDealtIt)

}  // namespace Scrumble::DogTags
