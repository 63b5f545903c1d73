#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Merging your biggest dogs brings three Stinky 6s.
class Fart final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &Fart::OnMerge); }

    void OnMerge(const MergeEventPtr& merge)
    {
        const auto results = merge->Results();
        int largest = -1;  // of the others and the two themselves
        for (const Ref<YardEntity>& entity : YardEntity::ActiveEntities())
            if (entity && !entity->IsDestroyed() && std::ranges::count(results, entity) == 0)
                largest = std::max(largest, entity->Size());
        if (!merge->Parents().Sized(largest, Constants::KING_SIZE).empty())
            GiveStinkyDogs();
    }
    /// As long as it hangs here.
    void GiveStinkyDogs()
    {
        std::vector<CardDataPtr> dogs(3);
        for (CardDataPtr& dog : dogs)
            dog = CardData::ForDog(6, {Constants::Traits::Stinky});
        NonPlayerCardManager::Instance()->BringOneByOne(dogs, Pile::Hand, 0.2, [self = Ref(this)](const auto& dog) {
            if (self)
                self->GiveCard(dog);
        });
    }
};

DEFINE_TAG(Fart)

}  // namespace Scrumble::DogTags
