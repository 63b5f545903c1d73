/*
 * Starts a new run from within the scene: the start only arms a flag, the first late frame clears
 * it, and the task launched there waits one more frame.
 */
#include "game/run/ResetSceneManager.h"

#include "engine/base/Log.h"
#include "game/run/GameManager.h"
#include "game/run/SceneUtility.h"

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
    // The player may have left at this very moment.
    const auto& change = SceneUtility::ActiveLoadEvent();
    GameManager* manager = GameManager::Instance();
    // A change to any other scene takes precedence, and no run is started then.
    if (manager && (!change || change->SceneID == "Reset"))
        manager->NewGame();
}

}  // namespace Scrumble
