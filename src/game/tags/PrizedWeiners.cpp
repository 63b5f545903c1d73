/*
 * Makes 4s Showdogs by three routes: those in the yard at the start, those about to spawn, and
 * those that result from a merge. The first and last change the dog itself, the second its record.
 */
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// 4s are Showdogs.
class PrizedWeiners final : public DogTag {
    static constexpr int kSize = 4;

    void OnTagStart() override
    {
        // Without a jangle: nobody has come.
        for (const Ref<YardEntity>& dog : BornDogs().Sized(kSize))
            dog->AddTrait(Constants::Traits::Showdog);
        Listen(&PrizedWeiners::BeforeSpawn);
        Listen(GameEvents::OnMerge, &PrizedWeiners::OnMerge);
    }
    void BeforeSpawn(Spawning::PreSpawnEvent& spawn)
    {
        if (!IsDog(spawn.CardData.get()) || spawn.CardData->Size() != kSize)
            return;
        Jangle();
        spawn.CardData->AddBehaviour(Constants::Traits::Showdog);
    }
    void OnMerge(const MergeEventPtr& merge)
    {
        Dog* dog = merge->ResultingDog();
        // Looks at the result, not the parents: merging two 4s into another size gives nothing
        // here.
        if (!dog || dog->Size() != kSize)
            return;
        Jangle();
        dog->AddTrait(Constants::Traits::Showdog);
    }
};

DEFINE_TAG(PrizedWeiners)

}  // namespace Scrumble::DogTags
