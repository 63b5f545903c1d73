#include "engine/objects/World.h"
#include "game/tags/DogTag.h"
#include "game/yard/overflow/DogOverflowingZone.h"

namespace Scrumble::DogTags {

/// During an overflow, dogs above the line can merge with any Timid dog.
class Huddle final : public DogTag {
    static constexpr float kGrace = 0.5f;  // after the warning

    void OnTagStart() override { zone_ = World::Current().Find<DogOverflowingZone>(); }

    void OnStep(float seconds) override
    {
        if (!zone_ || Instance().IsPaused())
            return;
        left_ = zone_->WarningActive ? kGrace : left_ - seconds;
        if (left_ > 0)
            grants_.Set(Selection<Ref<YardEntity>>(zone_->OverflowingDogs()).Dogs(),
                        {.traits = {Constants::Traits::Timid}});
        else
            grants_.Clear();
    }

    Ref<DogOverflowingZone> zone_;
    MergeGrants grants_;
    float left_ = 0;
};

DEFINE_TAG(Huddle)

}  // namespace Scrumble::DogTags
