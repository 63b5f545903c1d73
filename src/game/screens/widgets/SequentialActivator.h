#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

/// Lets objects appear one after the other.
class SequentialActivator final : public Component {
public:
    std::vector<Ref<SceneObject>> objectsToActivate;
    float minDelay = 0.1f, maxDelay = 0.3f;  ///< seconds

protected:
    void OnEnable() override { Run(&SequentialActivator::ActivateAll); }

private:
    Task<void> ActivateAll();
};

}  // namespace Scrumble
