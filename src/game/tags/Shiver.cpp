#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Every merge pays 50 more bones. Each shuffle makes a dog in your deck Timid.
class Shiver final : public DogTag {
    void OnTagStart() override
    {
        Listen(GameEvents::OnPlayerDeckShuffle, &Shiver::OnShuffle);
        Listen(GameEvents::OnMerge, &Shiver::OnMerge);
    }
    void OnShuffle()
    {
        if (const CardDataPtr record = DrawAndDiscard().Dogs().Without(Constants::Traits::Timid).Random())
            GiveTraitsInDeck(record, {Constants::Traits::Timid});
    }
    void OnMerge()
    {
        Jangle();
        PayPoints(50);
    }
};

DEFINE_TAG(Shiver)

}  // namespace Scrumble::DogTags
