#pragma once

#include "engine/interface/EventSystem.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"

namespace Scrumble {

/// Steps aside where a scene brings an event system and there is one already.
class TempInputRouter final : public engine::Component {
private:
    void OnCreate() override
    {
        if (engine::EventSystem::Count() > 1)
            Object().SetActive(false);
    }
};

}  // namespace Scrumble
