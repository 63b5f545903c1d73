/*
 * Keeps a list of the bodies within its collider, by the events of that collider, and pushes each
 * towards a point in every frame. Tags decide which bodies are listed.
 */
#include "look/helpers/AttractVolume.h"

#include <algorithm>

#include "engine/objects/SceneObject.h"

namespace Tamsel {

using engine::SpaceBody;
using engine::Vector3;

void AttractVolume::OnStart()
{
    collider_ = Object().Get<engine::SpaceCollider>();
    if (!collider_)
        return;
    Listen(collider_->onEnter, &AttractVolume::Take);
    Listen(collider_->onExit, &AttractVolume::LetGo);
}

void AttractVolume::Take(engine::SpaceCollider& other)
{
    // Each collider that enters adds an entry and LetGo takes out one, so a body stays listed
    // until its last collider has left.
    if (SpaceBody* body = BodyOf(other))
        others_.emplace_back(body);
}

void AttractVolume::LetGo(engine::SpaceCollider& other)
{
    const auto body = std::ranges::find(others_, BodyOf(other), [](const auto& one) { return one.Get(); });
    if (body != others_.end())
        others_.erase(body);
}

SpaceBody* AttractVolume::BodyOf(const engine::SpaceCollider& other) const
{
    const bool isWanted =
        AttractTarget == AttractSetting::Others && std::ranges::count(targetTags, other.Object().tag) > 0;
    return isWanted ? other.Object().Get<SpaceBody>() : nullptr;
}

void AttractVolume::OnFrame(float)
{
    // Bodies destroyed while inside go first, since the loop below uses each reference unchecked.
    std::erase_if(others_, [](const auto& body) { return !body; });
    if (!collider_ || !attractTransform)
        return;
    for (const engine::Ref<SpaceBody>& body : others_) {
        const Vector3 place = body->Object().Position();
        Vector3 offset = place - attractTransform->Position();
        if (floored)
            offset.z = 0;
        const float distance = powerFromTarget ? offset.Length() : (place - Object().Position()).Length();
        // With a radius of 4 and a distance of 1 the factor is 0.75, so a power of 10 pulls with
        // 7.5. Beyond the radius it turns negative, and the clamp makes that 0 instead of a push.
        const float factor = constantPower ? 1 : 1 - distance / collider_->radius;
        body->AddForce(offset.Normalized() * -std::clamp(vacuumPower * factor, 0.0f, vacuumPower));
        body->AddTorque({0, 0, offset.x / 8});
    }
}

}  // namespace Tamsel
