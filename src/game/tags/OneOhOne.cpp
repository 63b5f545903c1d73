#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Sell this to put ten Fostered 8s into your deck.
class OneOhOne final : public DogTag {
    void OnTagDestroy() override
    {
        if (!IsBeingSold || std::exchange(cardsGranted_, true))
            return;
        Jangle();
        std::vector<CardDataPtr> puppies(10);
        for (CardDataPtr& puppy : puppies)
            puppy = CardData::ForDog(8, {"Fostered"});
        GrantCards(puppies);
    }
    void Remember(Memory& memory) override { memory("101", cardsGranted_); }

    bool cardsGranted_ = false;
};

DEFINE_TAG(OneOhOne)

}  // namespace Scrumble::DogTags
