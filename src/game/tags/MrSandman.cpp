#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each shuffle takes Sleepy dogs from the yard into your deck and promotes them.
class MrSandman final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerDeckShuffle, &MrSandman::OnShuffle); }

    void OnShuffle()
    {
        for (const Ref<YardEntity>& dog : BornDogs().With(Constants::Traits::Sleepy)) {
            const CardDataPtr record = dog->EntityData()->Copy();
            record->Promote();
            NonPlayerCardManager::Instance()->ShowCardAndAddToDeck(record, dog->Object().Position());
            YardEntity::DestroyYardEntity(dog.Get());
        }
    }
};

DEFINE_TAG(MrSandman)

}  // namespace Scrumble::DogTags
