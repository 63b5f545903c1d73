/*
 * Starts the yard or endless song once the player is active, and goes over to the endless one when
 * the event says that mode has started.
 */
#include "game/screens/garden/YardMusic.h"

#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/run/Player.h"

namespace Scrumble {

void YardMusic::OnStart()
{
    GameEvents::AddListener(this, &YardMusic::OnEndlessModeStarted);
}

void YardMusic::OnFrame(float)
{
    // Before that, nobody knows which kind of run it is.
    const Player* player = Instance().Player();
    if (hasBegun_ || !player || !player->IsActive())
        return;
    hasBegun_ = true;
    (player->EndlessMode ? endless : yard)->PlaySong();
}

void YardMusic::OnEndlessModeStarted(Tamsel::Game::Event::EndlessModeStarted&)
{
    // Keeps OnFrame from starting a song on top of this one.
    hasBegun_ = true;
    endless->PlaySong();
}

}  // namespace Scrumble
