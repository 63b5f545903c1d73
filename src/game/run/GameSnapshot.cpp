#include "game/run/GameSnapshot.h"

#include <exception>

#include "engine/base/Log.h"
#include "foundation/files/FileManager.h"
#include "foundation/files/Platform.h"
#include "game/common/GameEvents.h"
#include "game/run/GameManager.h"

namespace Scrumble {

using Tamsel::FileManager;

void GameSnapshot::Autosave(GameManager& manager)
{
    try {
        GameEvents::OnGameSaved.Raise();
    } catch (const std::exception& error) {
        engine::Log::Exception(error, "OnGameSaved");
    }
    Instance().Log("GameSnapshot - autosave complete");
    manager.Player()->SaveSnapshot();
}

void GameSnapshot::DeleteAutosave(GameManager& manager)
{
    FileManager::DeleteFile(*manager.Player());
    Instance().Log("GameSnapshot - deleted autosave");
}

std::string GameSnapshot::AutosaveFilePath()
{
    return Tamsel::Game::Platform().AutosavePath() + ".json";
}

bool GameSnapshot::TryFindLatestAutosave(std::string& name)
{
    GameManager* manager = GameManager::Instance();
    if (!manager)
        return false;
    const Tamsel::LoadResult found = FileManager::Look(*manager->Player());
    if (!found && !found.IsUnreadable())
        return false;
    name = "autosave";
    return true;
}

}  // namespace Scrumble
