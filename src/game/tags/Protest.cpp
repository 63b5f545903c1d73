#include "game/tags/DogTag.h"
#include "game/yard/traits/Barky.h"

namespace Scrumble::DogTags {

/// Crated dogs are Barky. Each time one barks, you draw a card.
class Protest final : public DogTag {
    void OnTagStart() override
    {
        Listen(Barky::OnBark, &Protest::OnBark);
        MakeBarky();
    }
    void OnStep(float) override
    {
        if (!Instance().IsPaused())
            MakeBarky();
    }
    static void MakeBarky()
    {
        for (const Ref<YardEntity>& dog : Dogs().With(Constants::Traits::Crated).Without(Constants::Traits::Barky))
            dog->AddTrait(Constants::Traits::Barky);
    }
    void OnBark(Barky& barker)
    {
        const YardEntity* dog = barker.ThisEntity();
        if (!IsDog(dog) || !dog->HasTrait(Constants::Traits::Crated))
            return;
        Jangle();
        Hand().DrawCard(-1);
    }
};

DEFINE_TAG(Protest)

}  // namespace Scrumble::DogTags
