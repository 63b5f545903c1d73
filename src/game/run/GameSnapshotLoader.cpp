#include "game/run/GameSnapshotLoader.h"

#include "engine/base/Log.h"
#include "game/run/GameSnapshot.h"

namespace Scrumble {

void GameSnapshotLoader::OnStart()
{
    std::string name;
    bool found = false;
    try {
        found = GameSnapshot::TryFindLatestAutosave(name);
    } catch (const std::exception& error) {
        Log::Exception(error, "GameSnapshotLoader");
    }
    if (found)
        onSnapshotFound.Raise(name + ".json");
    else
        onSnapshotNotFound.Raise();
}

}  // namespace Scrumble
