#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Sell this to make half your deck Stinky and Miniature.
class Greaseballs final : public DogTag {
    void OnTagDestroy() override
    {
        if (!IsBeingSold)
            return;
        const auto dogs = DrawAndDiscard().Dogs().Where([](const CardData& dog) {
            return !dog.HasTrait(Constants::Traits::Stinky) || !dog.HasTrait(Constants::Traits::Miniature);
        });
        GiveTraitsInDeck(dogs.Random(Deck().size() / 2), {Constants::Traits::Stinky, Constants::Traits::Miniature});
    }
};

DEFINE_TAG(Greaseballs)

}  // namespace Scrumble::DogTags
