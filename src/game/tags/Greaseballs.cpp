#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Sell this to make half your deck Stinky and Miniature.
class Greaseballs final : public DogTag {
    void OnTagDestroy() override
    {
        if (!IsBeingSold)
            return;
        auto dogs = DrawAndDiscard().Dogs().Where([](const CardData& dog) {
            return !dog.HasTrait(Constants::Traits::Stinky) || !dog.HasTrait(Constants::Traits::Miniature);
        });
        std::vector<CardDataPtr> chosen;
        for (std::size_t left = Deck().size() / 2; left > 0 && !dogs.empty(); --left) {
            chosen.push_back(dogs.Random());
            std::erase(dogs, chosen.back());
        }
        GiveTraitsInDeck(chosen, {Constants::Traits::Stinky, Constants::Traits::Miniature});
    }
};

DEFINE_TAG(Greaseballs)

}  // namespace Scrumble::DogTags
