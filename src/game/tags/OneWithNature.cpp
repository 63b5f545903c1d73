/*
 * Adds one randomly chosen trait to a dog as it spawns, if it was played by hand and is Stinky.
 */
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Stinky dogs you play also get Pack, Digs, Zoomy or Friendly.
class OneWithNature final : public DogTag {
    void OnTagStart() override { Listen(&OneWithNature::OnSpawn); }

    void OnSpawn(Spawning::SpawnEvent& spawn)
    {
        YardEntity& dog = *spawn.Entity;
        if (!IsPlayedByHand(spawn) || !IsBornDog(dog) || !dog.HasTrait(Constants::Traits::Stinky))
            return;
        const std::string trait = RandomNewTrait(dog, {Constants::Traits::Pack, Constants::Traits::Digs,
                                                       Constants::Traits::Zoomy, Constants::Traits::Friendly});
        // An empty name means that there is nothing to add, and the dog stays as it is.
        if (!trait.empty())
            dog.AddTrait(trait);
    }
};

DEFINE_TAG(OneWithNature)

}  // namespace Scrumble::DogTags
