/*
 * Pushes Timid dogs upwards while the overflow zone warns and for a short while after. The zone is
 * looked up when the tag starts, and without one the steps do nothing.
 */
#include "engine/objects/World.h"
#include "game/tags/DogTag.h"
#include "game/yard/overflow/DogOverflowingZone.h"

namespace Scrumble::DogTags {

/// Timid dogs fly up during an overflow.
class SpinelessCowards final : public DogTag {
    static constexpr float kFear = 2;  // seconds, after the warning
    static constexpr float kLift = 40;

    void OnTagStart() override { zone_ = World::Current().Find<DogOverflowingZone>(); }

    /// Also under a shop.
    void OnStep(float seconds) override
    {
        if (!zone_)
            return;
        // In steps of 0.5 seconds, left_ goes 1.5, 1, 0.5, 0 after the warning, and at 0 the push
        // ends.
        left_ = zone_->WarningActive ? kFear : left_ - seconds;
        if (left_ <= 0)
            return;
        // Force scaled by mass lifts heavy and light dogs equally fast.
        for (const Ref<YardEntity>& dog : Dogs().With(Constants::Traits::Timid))
            if (engine::Rigidbody* body = dog->Body())
                body->AddForce({0, kLift * body->Mass()});
    }

    Ref<DogOverflowingZone> zone_;
    float left_ = 0;
};

DEFINE_TAG(SpinelessCowards)

}  // namespace Scrumble::DogTags
