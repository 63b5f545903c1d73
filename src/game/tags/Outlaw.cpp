#include "game/rules/disciplines/Rock.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each new hand brings a Fostered, Crated copy of a random dog in the yard.
class Outlaw final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerHandDrawn, &Outlaw::OnNewHand, ToCopy); }

    void OnNewHand()
    {
        // It may be a rock: bad luck, also where rocks count as dogs. Challenges and disciplines only hang beside.
        std::vector<Ref<YardEntity>> everybody;
        for (const Ref<YardEntity>& entity : YardEntity::ActiveEntities())
            if (dynamic_cast<const Dog*>(entity.Get()) || IsType<Rock>(entity.Get()))
                everybody.push_back(entity);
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
