#include "game/catalogue/CardData.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/common/Afterwards.h"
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
        GameEvents::AddListener(this, &OverlyKeen::OnSpawn);
        Listen(GameEvents::OnMerge, &OverlyKeen::OnMerge);
        Listen(GameEvents::OnDogPromoted, &OverlyKeen::OnDogPromoted);
        Suggest({"Crated", "Friendly"});
    }

private:
    static bool HasEither(const ICardEntity& dog)
    {
        return dog.HasTrait(Constants::Traits::Crated) || dog.HasTrait(Constants::Traits::Friendly);
    }
    /// With what tags and disciplines gave it on the way.
    void OnSpawn(Spawning::SpawnEvent& event)
    {
        if (!event.Promotion)
            Complete(event.Entity.Get());
    }
    /// With what tags gave it, which answer later.
    void OnMerge(MergeEventPtr merge)
    {
        Afterwards::Do([merge] { Complete(merge->ResultingDog()); });
    }
    void OnDogPromoted(Ref<Dog> dog) { Complete(dog.Get()); }
    static void Complete(YardEntity* dog)
    {
        if (!IsDog(dog) || !HasEither(*dog))
            return;
        dog->AddTrait(Constants::Traits::Friendly);
        dog->AddTrait(Constants::Traits::Crated);
    }
};

DEFINE_CLASS(OverlyKeen)

}  // namespace Scrumble
