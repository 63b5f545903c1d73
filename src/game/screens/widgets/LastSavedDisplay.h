#pragma once

#include <optional>

#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

/// Counts how long ago the run was saved, and writes it on the options.
class LastSavedDisplay final : public Component {
protected:
    void OnStart() override;
    void OnFrame(float seconds) override;

private:
    void OnGameSaved() { secondsSinceSave_ = 0; }

    std::optional<float> secondsSinceSave_;  ///< nothing before the first save: it may fail
};

}  // namespace Scrumble
