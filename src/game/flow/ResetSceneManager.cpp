/*
 * Starts a new game from its scene: OnStart sets a flag, the next late frame clears it and
 * launches once, and Launch waits for another frame before it calls NewGame.
 */
#include "game/flow/ResetSceneManager.h"

#include "engine/base/Log.h"
#include "game/flow/GameManager.h"

namespace Scrumble {

void ResetSceneManager::OnStart()
{
    engine::Log::Info("Reset scene Start fired.");
    readyToLaunch_ = true;
}

void ResetSceneManager::OnLateFrame(float)
{
    if (!readyToLaunch_)
        return;
    readyToLaunch_ = false;
    Launch();
}

Task<void> ResetSceneManager::Launch()
{
    co_await engine::NextFrame();
    if (GameManager* manager = GameManager::Instance())
        manager->NewGame();
}

}  // namespace Scrumble
