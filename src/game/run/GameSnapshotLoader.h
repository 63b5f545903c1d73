#pragma once

#include <string>

#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

/// Looks for a saved run and says whether there is one. It stands in the menu, which hears it when both have woken up.
class GameSnapshotLoader final : public Component {
public:
    enum class SnapshotType { Autosave = 0, Named = 1 };

    SnapshotType snapshotType = SnapshotType::Autosave;
    std::string namedSnapshot;
    std::string targetGameSnapshot;  ///< what was found, without its extension

    Event<std::string> onSnapshotFound;  ///< with the name of the file
    Event<> onSnapshotNotFound;

private:
    void OnStart() override;
};

}  // namespace Scrumble
