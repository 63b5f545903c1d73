#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// The first dog you play each hand is Sleepy.
class Sit final : public DogTag {
    void OnTagStart() override
    {
        Listen(GameEvents::OnPlayerHandDrawn, &Sit::OnNewHand);
        Listen(&Sit::BeforeSpawn);
    }
    void OnNewHand() { done_ = false; }
    void BeforeSpawn(Spawning::PreSpawnEvent& spawn)
    {
        if (!IsDog(spawn.CardData.get()) || std::exchange(done_, true))
            return;
        Jangle();
        spawn.CardData->AddBehaviour(Constants::Traits::Sleepy);
    }

    bool done_ = false;  // in this hand
};

DEFINE_TAG(Sit)

}  // namespace Scrumble::DogTags
