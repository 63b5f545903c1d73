#include "game/catalogue/CardData.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/rules/DeckBehaviour.h"
#include "game/yard/Dog.h"
#include "game/yard/MergeEvent.h"
#include "game/yard/Spawning.h"

namespace Scrumble {

/// Who is Crated is Friendly, and the other way round.
class OverlyKeen final : public DeckBehaviour {
public:
    void OnGameContinue() override
    {
        GameEvents::AddListener(this, &OverlyKeen::BeforeSpawn);
        Listen(GameEvents::OnMerge, &OverlyKeen::OnMerge);
        Listen(GameEvents::OnDogPromoted, &OverlyKeen::OnDogPromoted);
        Suggest({"Crated", "Friendly"});
    }

private:
    static bool HasEither(const ICardEntity& dog)
    {
        return dog.HasTrait(Constants::Traits::Crated) || dog.HasTrait(Constants::Traits::Friendly);
    }
    void BeforeSpawn(Spawning::PreSpawnEvent& event)
    {
        if (!event.Promotion && IsDog(event.CardData.get()) && HasEither(*event.CardData))
            event.CardData->AddBehaviour(
                std::vector<std::string>{Constants::Traits::Friendly, Constants::Traits::Crated});
    }
    void OnMerge(MergeEventPtr merge) { Complete(merge->ResultingDog()); }
    void OnDogPromoted(Ref<Dog> dog) { Complete(dog.Get()); }
    static void Complete(YardEntity* dog)
    {
        if (!dog || !HasEither(*dog))
            return;
        dog->AddTrait(Constants::Traits::Friendly);
        dog->AddTrait(Constants::Traits::Crated);
    }
};

DEFINE_CLASS(OverlyKeen)

}  // namespace Scrumble
