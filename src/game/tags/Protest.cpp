#include "game/tags/DogTag.h"
#include "game/yard/traits/Barky.h"

namespace Scrumble::DogTags {

/// Crated dogs are Barky. Each time one barks, you draw a card.
class Protest final : public DogTag {
    void OnTagStart() override
    {
        for (const Ref<YardEntity>& dog : Dogs())
            MakeBarky(*dog);
        Listen(&Protest::OnSpawn);
        Listen(Barky::OnBark, &Protest::OnBark);
    }
    void OnSpawn(Spawning::SpawnEvent& spawn) { MakeBarky(*spawn.Entity); }
    /// Some are only crated in the yard.
    void OnStep(float) override
    {
        if (Instance().IsPaused())
            return;
        for (const Ref<YardEntity>& dog : Dogs())
            MakeBarky(*dog);
    }
    static void MakeBarky(YardEntity& dog)
    {
        if (IsBornDog(dog) && dog.HasTrait(Constants::Traits::Crated))
            dog.AddTrait(Constants::Traits::Barky);
    }
    void OnBark(Barky& barker)
    {
        const YardEntity* dog = barker.ThisEntity();
        if (!dog || !IsBornDog(*dog) || !dog->HasTrait(Constants::Traits::Crated))
            return;
        Jangle();
        Hand().DrawCard(-1);
    }
};

DEFINE_TAG(Protest)

}  // namespace Scrumble::DogTags
