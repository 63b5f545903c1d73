#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Buying a tag makes 2 dogs in your deck Sleepy.
class Slippers final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnTagPurchased, &Slippers::OnPurchase); }

    void OnPurchase()
    {
        auto dogs = DrawAndDiscard().Dogs().Without(Constants::Traits::Sleepy);
        std::vector<CardDataPtr> chosen;
        while (chosen.size() < 2 && !dogs.empty()) {
            chosen.push_back(dogs.Random());
            std::erase(dogs, chosen.back());
        }
        if (chosen.empty())
            return;
        GiveTraitsInDeck(chosen, {Constants::Traits::Sleepy});
        Jangle();
    }
};

DEFINE_TAG(Slippers)

}  // namespace Scrumble::DogTags
