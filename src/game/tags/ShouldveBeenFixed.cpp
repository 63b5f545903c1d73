/*
 * Spawns Aces near the point where the merging dogs touched and adds them to the merge as
 * secondary results. Both handlers share born_: merging raises it, which shrinks the litters and
 * then stops them, and stepping sets it back to 0 after a rest.
 */
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Merging a Friendly dog brings up to 5 Timid Aces.
class ShouldveBeenFixed final : public DogTag {
    static constexpr int kMany = 12, kMost = 15;
    static constexpr float kPause = 5;

    void OnTagStart() override { Listen(GameEvents::OnMerge, &ShouldveBeenFixed::OnMerge); }

    void OnMerge(const MergeEventPtr& merge)
    {
        if (merge->Parents().With(Constants::Traits::Friendly).empty())
            return;
        Jangle();
        // With 12 born, a litter of 5 can still come and make 17. From 13 on it is one per merge,
        // from 15 on none.
        const int count = born_ <= kMany ? Instance().RandomInt(1, 6) : 1;
        if (born_ >= kMost)
            return;
        for (int i = 0; i < count; ++i) {
            ++born_;
            const float x = Instance().RandomFloat(-1, 1);
            const float y = Instance().RandomFloat(-0.2f, 0.2f);
            if (YardEntity* ace =
                    Spawning::SpawnEntity(CardData::ForDog(Constants::ACE_SIZE, {Constants::Traits::Timid}),
                                          Vector3(merge->TouchPoint + Vector2{x, y})))
                merge->AddSecondaryResultingEntity(*ace);
        }
    }
    /// After so many, the yard gets a rest.
    void OnStep(float seconds) override
    {
        // Time only adds up unpaused and with 12 or more born, and further merges don't restart
        // it.
        if (Instance().IsPaused() || born_ < kMany || (rested_ += seconds) <= kPause)
            return;
        born_ = 0;
        rested_ = 0;
    }

    int born_ = 0;
    float rested_ = 0;
};

DEFINE_TAG(ShouldveBeenFixed)

}  // namespace Scrumble::DogTags
