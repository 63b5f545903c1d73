#pragma once

#include <exception>

#include "engine/base/Log.h"
#include "engine/objects/Component.h"
#include "game/Engine.h"
#include "game/common/GameEvents.h"

namespace Scrumble {

/// For a button: plays the run again from its beginning.
class RestartMatchEventCall final : public Component {
public:
    void TryRestartMatch()
    {
        try {
            GameEvents::OnMatchRestartRequested.Raise();
        } catch (const std::exception& error) {
            engine::Log::Exception(error, "OnMatchRestartRequested");
        }
    }
};

}  // namespace Scrumble
