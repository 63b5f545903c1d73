#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// After 5 seconds, Friendly dogs up to 9 turn Sleepy instead and are promoted.
class GrowOld final : public DogTag {
    void OnStep(float seconds) override
    {
        if (Instance().IsPaused())
            return;
        const auto young = BornDogs().Sized(Constants::ACE_SIZE, 9).With(Constants::Traits::Friendly);
        for (const Ref<YardEntity>& dog : friendly_.Step(young, seconds, 5)) {
            dog->RemoveTrait(Constants::Traits::Friendly);
            dog->AddTrait(Constants::Traits::Sleepy);
            Jangle();
            if (YardEntity* old = Promote(*dog))
                old->RemoveTrait(Constants::Traits::Friendly);  // others may have given it back
        }
    }

    DogTimers friendly_;
};

DEFINE_TAG(GrowOld)

}  // namespace Scrumble::DogTags
