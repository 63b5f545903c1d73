#pragma once

#include "engine/interface/EventSystem.h"
#include "game/Engine.h"

namespace Scrumble {

/// Its object is the selected one when a screen appears.
class SetAsFirstSelected final : public Component {
    void OnStart() override
    {
        if (engine::EventSystem* events = engine::EventSystem::Current())
            events->SetSelected(&Object());
    }
};

}  // namespace Scrumble
