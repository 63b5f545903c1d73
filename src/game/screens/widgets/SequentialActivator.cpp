/*
 * Activates the objects in list order, with a random wait after each one; empty entries are
 * skipped and cost no wait.
 */
#include "game/screens/widgets/SequentialActivator.h"

#include "engine/base/Random.h"
#include "engine/objects/SceneObject.h"

namespace Scrumble {

Task<void> SequentialActivator::ActivateAll()
{
    for (std::size_t i = 0; i < objectsToActivate.size(); ++i) {
        if (!objectsToActivate[i])
            continue;
        objectsToActivate[i]->SetActive(true);
        co_await engine::Seconds(engine::Sparkle::RandomFloat(minDelay, maxDelay));
    }
}

}  // namespace Scrumble
