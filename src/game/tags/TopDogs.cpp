#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Merging a 7 or bigger removes the smallest dog in the yard.
class TopDogs final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &TopDogs::OnMerge); }

    void OnMerge(const MergeEventPtr& merge)
    {
        if (merge->Parents().Sized(7, Constants::KING_SIZE).empty())
            return;
        // With nobody else there it is one of the two that merge, and nothing is lost.
        const auto counts = [](const Ref<YardEntity>& dog) {
            return IsDog(dog.Get()) && dog->Size() > 0 && !dog->IsDestroyed();
        };
        YardEntity* smallest = nullptr;
        for (const Ref<YardEntity>& dog : YardEntity::ActiveEntities())
            if (counts(dog) && (!smallest || dog->Size() < smallest->Size()))
                smallest = dog.Get();
        if (!smallest)
            return;
        Jangle();
        YardEntity::DestroyYardEntity(smallest);
    }
};

DEFINE_TAG(TopDogs)

}  // namespace Scrumble::DogTags
