#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Aces are Royal and can merge with 2s.
class Princelings final : public DogTag {
    void OnTagStart() override { Listen(&Princelings::BeforeSpawn); }

    void BeforeSpawn(Spawning::PreSpawnEvent& spawn)
    {
        if (!IsDog(spawn.CardData.get()) || spawn.CardData->Size() != Constants::ACE_SIZE)
            return;
        Jangle();
        spawn.CardData->AddBehaviour(Constants::Traits::Royal);
    }
    /// Those that came in another way, too. Who is washed then stays clean.
    void OnStep(float) override
    {
        if (Instance().IsPaused())
            return;
        const auto aces = Dogs().Sized(Constants::ACE_SIZE);
        for (const Ref<YardEntity>& ace : aces)
            if (std::ranges::count(known_, ace) == 0)
                ace->AddTrait(Constants::Traits::Royal);
        known_ = aces;
        grants_.Set(aces, {.sizes = {2}});
    }

    Selection<Ref<YardEntity>> known_;
    MergeGrants grants_;
};

DEFINE_TAG(Princelings)

}  // namespace Scrumble::DogTags
