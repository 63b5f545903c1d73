/*
 * Takes a body that enters the trigger out of the scene, waits a random time, shifts it by a
 * random offset from where it fell in and switches it on again. `activeTeleports_` lists those
 * under way, so that a second contact starts no second run.
 */
#include "game/yard/DogDropper.h"

#include <algorithm>

#include "engine/base/Random.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Rigidbody.h"

namespace Scrumble {

using engine::Sparkle;

void DogDropper::OnTriggerEnter(engine::Collider& other)
{
    const Ref<SceneObject> target = &other.BodyObject();
    if (std::find(activeTeleports_.begin(), activeTeleports_.end(), target) == activeTeleports_.end())
        Run(TeleportObject(target));
}

Task<void> DogDropper::TeleportObject(Ref<SceneObject> target)
{
    if (!target)
        co_return;
    activeTeleports_.push_back(target);
    if (auto* body = target->Get<engine::Rigidbody>()) {
        body->SetVelocity({});
        body->SetAngularVelocity(0);
    }
    target->SetActive(false);
    co_await engine::Seconds(Sparkle::RandomFloat(minWaitTime, maxWaitTime));
    // The object may have been destroyed during the wait, so it is checked after each one.
    if (target) {
        const float x = Sparkle::RandomFloat(minXOffset, maxXOffset);
        const float y = Sparkle::RandomFloat(minYHeight, maxYHeight);
        target->SetPosition(target->Position() + Vector3{x, y});
    }
    co_await engine::Seconds(reactivateDelay);
    if (target)
        target->SetActive(true);
    std::erase(activeTeleports_, target);
}

}  // namespace Scrumble
