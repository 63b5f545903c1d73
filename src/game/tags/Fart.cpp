#include <deque>

#include "game/tags/DogTag.h"

namespace Scrumble {

/// Merging your biggest dogs brings three Stinky 6s.
class Fart final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &Fart::OnMerge); }

    void OnMerge(const MergeEventPtr& merge)
    {
        int largest = -1;  // of the others and the two themselves
        for (const Ref<YardEntity>& entity : YardEntity::ActiveEntities())
            if (entity && std::ranges::count(merge->ResultingEntities, entity) == 0)
                largest = std::max(largest, entity->Size());
        if (!merge->Parents().Sized(largest, Constants::KING_SIZE).empty())
            GiveStinkyDogs();
    }
    Task<> GiveStinkyDogs()
    {
        std::deque<NonPlayerCardManager::PromisePtr> dogs;
        for (int i = 0; i < 3; ++i)
            dogs.push_back(
                NonPlayerCardManager::Instance()->PromiseToCome(CardData::ForDog(6, {Constants::Traits::Stinky})));
        while (!dogs.empty()) {
            GiveCard(dogs.front()->record);
            dogs.pop_front();
            co_await GameEvents::GameplaySeconds(0.2);
        }
    }
};

DEFINE_TAG(Fart)

}  // namespace Scrumble
