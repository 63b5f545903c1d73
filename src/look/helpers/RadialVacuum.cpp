/*
 * Pushes the bodies inside a trigger circle along the line to a chosen point. Entering and leaving
 * the trigger maintain a list of them, both through the same test of setting and tag. The frame
 * step first drops entries that have become empty, then works on the rest.
 */
#include "look/helpers/RadialVacuum.h"

#include <algorithm>

#include "engine/objects/SceneObject.h"
#include "engine/physics/CircleCollider.h"
#include "engine/physics/Rigidbody.h"

namespace Tamsel {

using engine::Vector2;

void RadialVacuum::OnStart()
{
    collider_ = Object().Get<engine::CircleCollider>();
}

void RadialVacuum::OnFrame(float)
{
    std::erase_if(others_, [](const auto& body) { return !body; });
    if (!collider_ || !vacuumTransform)
        return;
    for (const engine::Ref<engine::Rigidbody>& body : others_) {
        const Vector2 place = body->Object().Position().XY();
        const float distance = (place - Object().Position().XY()).Length();
        // The distance counts from this object, though the pull goes towards vacuumTransform. With
        // power 10 and radius 4, a body 1 away gets 7.5, and one at 4 or beyond gets 0.
        const float strength = std::clamp(vacuumPower * (1 - distance / collider_->Radius()), 0.0f, vacuumPower);
        const Vector2 offset = place - vacuumTransform->Position().XY();
        const float length = offset.Length();
        if (length > 0.00001f)
            body->AddForce(offset / length * -strength);
        // The spin grows with the sideways offset, whatever the power.
        body->AddTorque(offset.x);
    }
}

engine::Rigidbody* RadialVacuum::BodyOf(engine::Collider& other) const
{
    const bool isWanted =
        VacuumTarget == VacuumSetting::Others && std::ranges::count(targetTags, other.Object().tag) > 0;
    return isWanted ? other.Object().Get<engine::Rigidbody>() : nullptr;
}

void RadialVacuum::OnTriggerEnter(engine::Collider& other)
{
    if (engine::Rigidbody* body = BodyOf(other))
        others_.emplace_back(body);
}

void RadialVacuum::OnTriggerExit(engine::Collider& other)
{
    // One entry goes per exit, so a body that was added twice stays listed once.
    const auto body = std::ranges::find(others_, BodyOf(other), [](const auto& one) { return one.Get(); });
    if (body != others_.end())
        others_.erase(body);
}

}  // namespace Tamsel
