#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "engine/tasks/Task.h"
#include "game/Engine.h"

namespace Scrumble {

/// Whoever falls into it is dropped again from above, a moment later. Its object is a trigger.
class DogDropper final : public Component {
public:
    float minWaitTime = 0.5f, maxWaitTime = 2;
    float minXOffset = -2, maxXOffset = 2;
    float minYHeight = 1, maxYHeight = 5;
    float reactivateDelay = 0.1f;

    Task<void> TeleportObject(Ref<SceneObject> target);

protected:
    void OnTriggerEnter(engine::Collider& other) override;

private:
    std::vector<Ref<SceneObject>> activeTeleports_;
};

}  // namespace Scrumble
