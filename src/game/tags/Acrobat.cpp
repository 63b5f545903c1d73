#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Timid dogs up to 9 are promoted after 3 seconds in the air.
class Acrobat final : public DogTag {
    void OnStep(float seconds) override
    {
        if (Instance().IsPaused())
            return;
        const auto flying =
            Dogs().Sized(Constants::ACE_SIZE, 9).With(Constants::Traits::Timid).Where([](const YardEntity& dog) {
                return !dog.IsGrounded();
            });
        for (const Ref<YardEntity>& dog : airborne_.Step(flying, seconds, 3)) {
            Jangle();
            Promote(*dog);
        }
    }

    DogTimers airborne_;
};

DEFINE_TAG(Acrobat)

}  // namespace Scrumble::DogTags
