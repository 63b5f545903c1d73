#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Merging a dog with Fleas adds 2 Fostered copies of the new dog to your deck.
class Contagious final : public DogTag {
    /// With what the tags above it give the new dog.
    void OnTagStart() override { Listen(GameEvents::OnMerge, &Contagious::OnMerge); }

    void OnMerge(const MergeEventPtr& merge)
    {
        const Dog* dog = merge->ResultingDog();
        if (!dog || merge->Parents().With(Constants::Traits::Fleas).empty())
            return;
        Jangle();
        std::vector<CardDataPtr> copies{dog->CreateCopy(), dog->CreateCopy()};
        for (const CardDataPtr& copy : copies)
            copy->AddBehaviour(Constants::Traits::Fostered);
        GrantCards(copies);
    }
};

DEFINE_TAG(Contagious)

}  // namespace Scrumble::DogTags
