#pragma once

#include "engine/objects/Component.h"
#include "engine/tasks/Task.h"
#include "game/Engine.h"

namespace Scrumble {

/// Stands alone in the scene "Reset", through which a run is played again: with everything of the old match gone, it
/// starts the new one.
class ResetSceneManager final : public Component {
private:
    void OnStart() override;
    void OnLateFrame(float seconds) override;
    Task<void> Launch();

    bool readyToLaunch_ = false;
};

}  // namespace Scrumble
