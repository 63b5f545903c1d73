#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Sell this for a Stinky copy of the biggest dog in the yard.
class Antihero final : public DogTag {
    void OnTagDestroy() override
    {
        if (!IsBeingSold)
            return;
        const YardEntity* largest = nullptr;
        for (const Ref<YardEntity>& entity : YardEntity::ActiveEntities())
            if (entity && entity->Size() > (largest ? largest->Size() : -1))
                largest = entity.Get();
        if (!largest)
            return;
        Jangle();
        const CardDataPtr record = largest->CreateCopy();
        record->AddBehaviour(Constants::Traits::Stinky);
        GiveCard(record, largest->Object().Position());
    }
};

DEFINE_TAG(Antihero)

}  // namespace Scrumble::DogTags
