#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each new hand brings a Fostered, Crated copy of a random dog in the yard.
class Outlaw final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerHandDrawn, &Outlaw::OnNewHand); }

    void OnNewHand()
    {
        std::vector<Ref<YardEntity>> everybody;
        for (const Ref<YardEntity>& entity : YardEntity::ActiveEntities())
            everybody.push_back(entity);
        // It may be a rock or a discipline: bad luck, also where rocks count as dogs.
        const auto* dog = dynamic_cast<const Dog*>(Instance().RandomItem(everybody).Get());
        if (!dog)
            return;
        const CardDataPtr copy = dog->CreateCopy();
        copy->AddBehaviour(Constants::Traits::Fostered);
        copy->AddBehaviour(Constants::Traits::Crated);
        GiveCard(copy);
        Jangle();
    }
};

DEFINE_TAG(Outlaw)

}  // namespace Scrumble::DogTags
