/*
 * Pulls the entity towards the nearest other one of its size and makes it jump now and then.
 * OnStart scales both forces and sets the jump clock, and FixedUpdateTrait does the rest at each
 * physics step. While the entity has Timid too, nothing of this happens.
 */
#include "game/yard/traits/Friendly.h"

#include <limits>

#include "audio/AudioPlayHelper.h"
#include "engine/base/Time.h"
#include "engine/physics/Rigidbody.h"
#include "game/catalogue/ScrumbleExtensions.h"
#include "game/yard/YardEntity.h"
#include "game/yard/traits/Timid.h"

namespace Scrumble {

void Friendly::OnStart()
{
    friendlyTriggerSFX_ = Sonwick::AudioPlayHelper::Find("sfx_trait_friendly_drop_layers");
    if (const YardEntity* entity = ThisEntity()) {
        // Size 5 gives 1.5, so the usual jump of 8 becomes 12.
        const float stronger = float(entity->Size()) * 0.1f + 1;
        moveForce *= stronger;
        jumpForce *= stronger;
    }
    // Counting from now holds the first jump back for a whole cooldown.
    lastJumpTime_ = engine::Time::Now();
    SetVFX(true);
}

void Friendly::FixedUpdateTrait()
{
    const YardEntity* entity = ThisEntity();
    if (!entity || entity->TryGetTrait<Timid>())
        return;
    const Vector2 place = Object().Position().XY();
    const YardEntity* friendOfMine = nullptr;
    float nearest = std::numeric_limits<float>::max();
    for (const Ref<YardEntity>& other : YardEntity::GetEntitiesBySize(entity->Size())) {
        if (!other || other == entity)
            continue;
        // Squared distances have the same order as real ones, so no root is needed.
        const float distance = (other->Object().Position().XY() - place).LengthSquared();
        if (distance < nearest) {
            nearest = distance;
            friendOfMine = other.Get();
        }
    }
    engine::Rigidbody* body = entity->Body();
    if (!friendOfMine || !body)
        return;
    const Vector2 direction = (friendOfMine->Object().Position().XY() - place).Normalized();
    // The mass is multiplied in so that heavy bodies gain speed as quickly as light ones.
    AddScaledForce(body, direction * (moveForce * body->Mass()));
    if (!soundWasTriggered_) {
        soundWasTriggered_ = true;
        if (friendlyTriggerSFX_)
            Sonwick::AudioPlayHelper::Play(friendlyTriggerSFX_.Get(), Object().Position());
    }
    if (engine::Time::Now() >= lastJumpTime_ + jumpCooldown) {
        AddScaledForce(body, {0, jumpForce * body->Mass()}, engine::ForceMode::Impulse);
        lastJumpTime_ = engine::Time::Now();
    }
}

}  // namespace Scrumble
