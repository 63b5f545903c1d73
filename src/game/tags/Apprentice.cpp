#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each shuffle, a random dog in your deck learns to dig.
class Apprentice final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerDeckShuffle, &Apprentice::Teach); }
    void Teach()
    {
        if (const CardDataPtr record = DrawAndDiscard().Dogs().Without(Constants::Traits::Digs).Random())
            GiveTraitsInDeck(record, {Constants::Traits::Digs});
    }
};

DEFINE_TAG(Apprentice)

}  // namespace Scrumble::DogTags
