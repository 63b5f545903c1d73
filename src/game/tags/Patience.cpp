#include "game/tags/DogTag.h"
#include "game/yard/traits/Crated.h"

namespace Scrumble::DogTags {

/// When a crate opens, that dog and the dogs it touches become Extra Good and Friendly.
class Patience final : public DogTag {
    void OnTagStart() override { Listen(&Patience::OnUncrated); }

    void OnUncrated(Crated::Event::OnUncrated& crate)
    {
        YardEntity* dog = crate.YardEntity.Get();
        if (!IsDog(dog))
            return;
        Jangle();
        Reward(*dog);
        for (Dog* neighbour : Crated::TouchingDogs(*dog))
            Reward(*neighbour);
    }
    static void Reward(YardEntity& dog)
    {
        dog.AddTrait(Constants::Traits::ExtraGood);
        dog.AddTrait(Constants::Traits::Friendly);
    }
};

DEFINE_TAG(Patience)

}  // namespace Scrumble::DogTags
