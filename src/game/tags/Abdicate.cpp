#include "game/run/GoalManager.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// A Royal dog in the yard saves you from a discipline, but all Royal dogs lose that trait.
class Abdicate final : public DogTag {
    void OnTagStart() override
    {
        Listen(GameEvents::OnPunished, &Abdicate::StepDown);
        AtEnd([] { GoalManager::AbdicateEffectActive = false; });
    }
    // It is asked right after `StepDown`, which comes between two steps.
    void OnStep(float) override { GoalManager::AbdicateEffectActive = !RoyalFamily().empty(); }
    void StepDown()
    {
        Jangle();
        for (const Ref<YardEntity>& dog : RoyalFamily())
            dog->RemoveTrait(Constants::Traits::Royal);
    }
    static Selection<Ref<YardEntity>> RoyalFamily() { return BornDogs().With(Constants::Traits::Royal); }
};

DEFINE_TAG(Abdicate)

}  // namespace Scrumble::DogTags
