/*
 * Saves the current run through the player and answers which saves can be continued.
 * Player::SaveSnapshot writes the file, the platform is then asked whether the write went through,
 * and listeners hear of a save after both have agreed. The lookups hand back a name and load
 * nothing; GameSnapshotLoader uses them to tell the menu what it can offer.
 */
#include "game/run/GameSnapshot.h"

#include <algorithm>

#include "foundation/files/FileManager.h"
#include "foundation/files/Platform.h"
#include "game/common/GameEvents.h"
#include "game/run/GameManager.h"

namespace Scrumble {

using Tamsel::FileManager;

engine::Task<void> GameSnapshot::Autosave(GameManager& manager)
{
    // The player is told only what is true.
    if (!manager.Player()->SaveSnapshot() || !co_await Tamsel::Game::Platform().Saved())
        co_return;
    GameEvents::OnGameSaved.Raise();
    Instance().Log("GameSnapshot - autosave complete");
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

bool GameSnapshot::TryFindLatestSave(const std::string& input, std::string& name)
{
    name = input;
    const std::vector<std::string> names =
        input.empty() ? std::vector<std::string>() : FileManager::GetFilenames("", false, input);
    // With the names "ab" and "abc" in this order, the input "ab" stays as it is and the input "a"
    // becomes "ab". Without a match, the input is handed back unchanged along with false.
    if (!names.empty() && std::ranges::find(names, input) == names.end())
        name = names.front();
    return !names.empty();
}

bool GameSnapshot::TryFindSave(const std::string& input, std::string& name)
{
    name = input;
    return !input.empty() && !FileManager::GetFilenames("saves", false, input).empty();
}

void GameSnapshot::Save(GameManager& manager, const std::string&)
{
    Autosave(manager);
}

}  // namespace Scrumble
