#pragma once

#include <memory>

#include "engine/objects/Component.h"
#include "foundation/Game.h"
#include "game/Engine.h"

namespace Scrumble {

class EnvironmentData;
class EnvironmentPrefab;

/// Shows the backdrop of the chosen theme below its object, and gives everything its colours.
class EnvironmentManager final : public Component {
public:
    /// A theme that is shown already stays as it is unless forced.
    void Apply(bool forced);

private:
    void OnCreate() override;
    void OnStart() override;
    void OnPaletteChanged() { Apply(false); }
    void OnGameStarted(Tamsel::Game::Event::GameStarted&) { Apply(true); }
    void OnEndlessModeStarted(Tamsel::Game::Event::EndlessModeStarted&) { Apply(true); }

    std::shared_ptr<EnvironmentData> activeEnvData_;
    Ref<EnvironmentPrefab> activeEnvPrefab_;
};

}  // namespace Scrumble
