/*
 * Shakes the entity at each physics step and drives it away from another one of its size.
 * FixedUpdateTrait sets the force and radius, runs the fright timer down, lets LookAround choose
 * whom to fear and Flee push. RememberInYard has to read before OnStart, which otherwise begins a
 * new fright. While the entity has Friendly too, it neither shakes nor flees.
 */
#include "game/yard/traits/Timid.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "audio/AudioPlayHelper.h"
#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/physics/Rigidbody.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Memory.h"
#include "game/catalogue/ScrumbleExtensions.h"
#include "game/yard/Dog.h"
#include "game/yard/traits/Friendly.h"
#include "game/yard/traits/Royal.h"

namespace Scrumble {

void Timid::OnStart()
{
    // A continued fright keeps the timer it was stored with and does not whine again.
    if (isContinued_) {
        SetVFX(true);
        return;
    }
    scaredTimer_ = scaredDuration;
    SetVFX(true);
    const auto* dog = dynamic_cast<const Dog*>(ThisEntity());
    if (!dog || whineSFXHasPlayed_)
        return;
    whineSFXHasPlayed_ = true;
    if (dog->dogWhineSFX)
        Sonwick::AudioPlayHelper::Play(dog->dogWhineSFX.Get(), Object().Position());
}

void Timid::RememberInYard(Memory& memory)
{
    if (memory.Writes() && !HasStarted())
        return;
    int nearest = nearestEntity_ && nearestEntity_->EntityData() ? nearestEntity_->EntityData()->IDName() : 0;
    // Reading starts above scaredDuration, at 6 for the usual 5. A value that is still above it
    // afterwards means that there is no fright to continue.
    float seconds = memory.Writes() ? scaredTimer_ : scaredDuration + 1;
    memory("timidSeconds", seconds)("timidShake", shakeForce)("timidOf", nearest);
    if (memory.Writes() || seconds > scaredDuration)
        return;
    isContinued_ = true;
    scaredTimer_ = seconds;
    nearestID_ = nearest;
}

void Timid::FixedUpdateTrait()
{
    const YardEntity* entity = ThisEntity();
    if (!entity || !entity->Body() || entity->TryGetTrait<Friendly>())
        return;
    const int size = entity->Size();
    const bool royal = entity->TryGetTrait<Royal>();
    // Size 5 gives 10, size 6 gives 16, and any Royal 20.
    detectionRadius = royal ? 2 * BaseDetectionRadius : BaseDetectionRadius + (size > 5 ? float(size) : 0);
    moveForce = float(size) * 0.1f + (royal ? 500 : 250);

    // Trembling is only for the eye, so the run's own chance is left alone.
    const float angle = engine::Sparkle::RandomFloat(0, 2 * engine::kPi);
    AddScaledForce(entity->Body(), Vector2{std::cos(angle), std::sin(angle)} * shakeForce);

    // The ID is cleared as it is taken, so it is looked up once. If nobody is found, LookAround
    // searches as usual.
    if (const int id = std::exchange(nearestID_, 0))
        nearestEntity_ = YardEntity::Find(id);
    if (scaredTimer_ > 0)
        scaredTimer_ -= engine::Time::Delta();
    // After the fright the entity sticks to the one it feared last, and searches only if there is
    // none.
    if (scaredTimer_ > 0 || !nearestEntity_)
        LookAround(*entity);
    if (nearestEntity_)
        Flee(*entity);
}

// The bound shrinks with each hit, so the last one kept is the nearest. If nobody is within it,
// the former one stays.
void Timid::LookAround(const YardEntity& self)
{
    float bound = detectionRadius * 0.5f;
    for (const Ref<YardEntity>& other : YardEntity::GetEntitiesBySize(self.Size())) {
        if (!other || other == &self)
            continue;
        const float distance = (other->Object().Position() - Object().Position()).LengthSquared();
        if (distance < bound) {
            bound = distance;
            nearestEntity_ = other;
        }
    }
}

void Timid::Flee(const YardEntity& self)
{
    const Vector3 way = Object().Position() - nearestEntity_->Object().Position();
    const Vector3 direction = way.Normalized();
    // The lower limit keeps the division below from blowing up when two entities lie on the same
    // spot.
    const float distance = std::max(way.Length(), 0.1f);
    const float force = moveForce * self.Body()->Mass() / (distance * distance);
    if (scaredTimer_ < 0)
        shakeForce = 0.5f;
    // With a recoveryTime of 2, one second left halves the upward or downward push. The sideways
    // push keeps its strength.
    const float courage = scaredTimer_ >= recoveryTime ? 1 : scaredTimer_ / recoveryTime;
    force_ = {direction.x * force, direction.y * force * courage};
    AddScaledForce(self.Body(), force_);
}

}  // namespace Scrumble
