#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Dogs that stay Timid for 5 seconds get a good trait instead.
class SettleDown final : public DogTag {
    void OnStep(float seconds) override
    {
        if (Instance().IsPaused())
            return;
        for (const Ref<YardEntity>& dog : timid_.Step(Dogs().With("Timid"), seconds, 5)) {
            dog->RemoveTrait("Timid");
            const std::string trait = RandomNewTrait(*dog, Constants::Traits::GoodBehaviourKeys());
            if (trait.empty())
                continue;
            dog->AddTrait(trait);
            Jangle();
        }
    }

    DogTimers timid_;
};

DEFINE_TAG(SettleDown)

}  // namespace Scrumble::DogTags
