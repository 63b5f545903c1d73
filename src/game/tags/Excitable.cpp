/*
 * Doubles the jump force of Friendly traits. Dogs already in the yard are handled in OnTagStart,
 * later ones by Excite, which both the spawn and the merge listener call. OnTagDestroy puts the
 * force back for those in the yard at that time.
 */
#include "game/tags/DogTag.h"
#include "game/yard/traits/Friendly.h"

namespace Scrumble::DogTags {

/// Friendly dogs jump twice as high: those of the yard, and who comes or is merged.
class Excitable final : public DogTag {
    static constexpr float kHigher = 2;

    void OnTagStart() override
    {
        // No jangle for these, unlike in Excite.
        for (Friendly* friendly : FriendlyOnes())
            friendly->jumpForce *= kHigher;
        Listen(&Excitable::OnSpawn);
        Listen(GameEvents::OnMerge, &Excitable::OnMerge);
    }
    void OnTagDestroy() override
    {
        // Sets the usual value instead of dividing by kHigher, so a force that was multiplied more
        // than once comes back too.
        for (Friendly* friendly : FriendlyOnes())
            friendly->jumpForce = Friendly::kUsualJump;
    }
    void OnSpawn(Spawning::SpawnEvent& spawn) { Excite(spawn.Entity.Get()); }
    void OnMerge(const MergeEventPtr& merge) { Excite(merge->ResultingDog()); }
    void Excite(YardEntity* dog)
    {
        // The trait is looked up only after IsDog has accepted the pointer.
        Friendly* friendly = IsDog(dog) ? dog->TryGetTrait<Friendly>() : nullptr;
        if (!friendly)
            return;
        Jangle();
        friendly->jumpForce *= kHigher;
    }
    static std::vector<Friendly*> FriendlyOnes()
    {
        std::vector<Friendly*> all;
        for (const Ref<YardEntity>& dog : Dogs())
            if (auto* friendly = dog->TryGetTrait<Friendly>())
                all.push_back(friendly);
        return all;
    }
};

DEFINE_TAG(Excitable)

}  // namespace Scrumble::DogTags
