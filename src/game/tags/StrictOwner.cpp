#include "game/tags/DogTag.h"
#include "game/yard/traits/Crated.h"

namespace Scrumble::DogTags {

/// Crates open after 1 hand.
class StrictOwner final : public DogTag {
    void OnStep(float) override
    {
        if (!Instance().IsPaused())
            LimitCrates(1);
    }
    void OnTagDestroy() override { LimitCrates(2); }

    static void LimitCrates(int hands)
    {
        for (const Ref<YardEntity>& dog : Dogs())
            if (auto* crate = dog->TryGetTrait<Crated>())
                crate->SetCratedCountdownMax(hands);
    }
};

DEFINE_TAG(StrictOwner)

}  // namespace Scrumble::DogTags
