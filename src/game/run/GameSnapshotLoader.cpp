/*
 * Looks for a saved run once at the start and raises one of two events with the outcome. A lookup
 * that throws is logged and ends as not found, because the name cleared at first is still empty
 * then.
 */
#include "game/run/GameSnapshotLoader.h"

#include "engine/base/Log.h"
#include "game/run/GameSnapshot.h"

namespace Scrumble {

void GameSnapshotLoader::OnStart()
{
    targetGameSnapshot.clear();
    try {
        std::string name;
        const bool found = snapshotType == SnapshotType::Named ? GameSnapshot::TryFindSave(namedSnapshot, name)
                                                               : GameSnapshot::TryFindLatestAutosave(name);
        if (found)
            targetGameSnapshot = name;
    } catch (const std::exception& error) {
        Log::Exception(error, "GameSnapshotLoader");
    }
    if (targetGameSnapshot.empty())
        onSnapshotNotFound();
    else
        onSnapshotFound(targetGameSnapshot + ".json");
}

}  // namespace Scrumble
