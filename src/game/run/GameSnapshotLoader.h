#pragma once

#include <string>

#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

/// Looks for a saved run when the menu begins, and tells whether there is one to go on with.
class GameSnapshotLoader final : public Component {
public:
    Event<std::string> onSnapshotFound;  ///< the name of its file
    Event<> onSnapshotNotFound;

protected:
    void OnStart() override;
};

}  // namespace Scrumble
