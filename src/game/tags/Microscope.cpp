#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each shuffle turns Fleas into Miniature on every dog in the yard.
class Microscope final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerDeckShuffle, &Microscope::OnShuffle); }

    void OnShuffle()
    {
        Jangle();
        for (const Ref<YardEntity>& dog : BornDogs().With(Constants::Traits::Fleas)) {
            dog->RemoveTrait(Constants::Traits::Fleas);
            dog->AddTrait(Constants::Traits::Miniature);
        }
    }
};

DEFINE_TAG(Microscope)

}  // namespace Scrumble::DogTags
