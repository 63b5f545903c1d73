#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each shuffle drops a Sleepy 7 into the yard.
class Meteor final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerDeckShuffle, &Meteor::OnShuffle); }

    void OnShuffle()
    {
        Spawning::SpawnEntity(CardData::ForDog(7, {Constants::Traits::Sleepy}), Instance().RandomTopPlayablePosition());
        Jangle();
    }
};

DEFINE_TAG(Meteor)

}  // namespace Scrumble::DogTags
