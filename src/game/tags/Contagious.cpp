#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Merging a dog with Fleas adds 2 Fostered copies of the new dog to your deck.
class Contagious final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &Contagious::OnMerge); }

    void OnMerge(const MergeEventPtr& merge)
    {
        Dog* dog = merge->ResultingDog();
        if (!dog || merge->Parents().With(Constants::Traits::Fleas).empty())
            return;
        Jangle();
        CopyAfterwards(dog);
    }
    /// With what the other tags make of it.
    static Task<> CopyAfterwards(Ref<YardEntity> dog)
    {
        co_await engine::EndOfFrame();
        if (!dog)
            co_return;
        std::vector<CardDataPtr> copies{dog->Latest()->CreateCopy(), dog->Latest()->CreateCopy()};
        for (const CardDataPtr& copy : copies)
            copy->AddBehaviour(Constants::Traits::Fostered);
        GrantCards(copies);
    }
};

DEFINE_TAG(Contagious)

}  // namespace Scrumble::DogTags
