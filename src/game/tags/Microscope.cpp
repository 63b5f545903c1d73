#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each shuffle turns Fleas into Miniature on every dog in the yard.
class Microscope final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerDeckShuffle, &Microscope::OnShuffle); }

    void OnShuffle()
    {
        Jangle();
        for (const Ref<YardEntity>& dog : Dogs().With(Constants::Traits::Fleas)) {
            dog->RemoveTrait(Constants::Traits::Fleas);
            clean_.push_back(dog);
        }
    }
    void OnStep(float) override
    {
        if (Instance().IsPaused())
            return;
        for (const Ref<YardEntity>& dog : std::exchange(clean_, {}))
            if (dog)
                dog->AddTrait(Constants::Traits::Miniature);
    }

    std::vector<Ref<YardEntity>> clean_;  // small with the next step
};

DEFINE_TAG(Microscope)

}  // namespace Scrumble::DogTags
