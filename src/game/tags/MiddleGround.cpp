#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each shuffle gives you a Fostered copy of the middle-sized dog in the yard.
class MiddleGround final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerDeckShuffle, &MiddleGround::OnShuffle); }

    void OnShuffle()
    {
        const auto dogs = DogsInSight().Where(IsBornDog).SmallestFirst();
        if (dogs.empty())
            return;
        Jangle();
        const YardEntity& middle = *dogs[dogs.size() / 2];
        const CardDataPtr copy = CardData::ForDog(middle.Size(), middle.CreateCopy()->Behaviours());
        copy->AddBehaviour(Constants::Traits::Fostered);
        GiveCard(copy);
    }
};

DEFINE_TAG(MiddleGround)

}  // namespace Scrumble::DogTags
