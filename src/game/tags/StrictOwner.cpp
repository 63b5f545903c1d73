/*
 * Writes the shorter limit into crates again on each unpaused step, so one that appears later gets
 * it too. When the tag is destroyed, the crates of born dogs are set to 2 hands.
 */
#include "game/tags/DogTag.h"
#include "game/yard/traits/Crated.h"

namespace Scrumble::DogTags {

/// Crates open after 1 hand.
class StrictOwner final : public DogTag {
    void OnStep(float) override
    {
        if (Instance().IsPaused())
            return;
        for (const Ref<YardEntity>& entity : YardEntity::ActiveEntities())  // Rocks sit in some, too
            if (entity)
                LimitCrate(*entity, 1);
    }
    void OnTagDestroy() override
    {
        for (const Ref<YardEntity>& dog : BornDogs())
            LimitCrate(*dog, 2);
    }
    static void LimitCrate(const YardEntity& entity, int hands)
    {
        // Without a crate there is nothing to set, so callers can pass any entity.
        if (auto* crate = entity.TryGetTrait<Crated>())
            crate->SetCratedCountdownMax(hands);
    }
};

DEFINE_TAG(StrictOwner)

}  // namespace Scrumble::DogTags
