/*
 * Makes a dog bark once it touches something and its cooldown has passed, or at once when it is
 * about to merge. Contacts set grounded_, UpdateTrait checks it, and Bark plays the effects, lets
 * Push shove the bodies in range and then tells the listeners of OnBark. BarkCompleted holds back
 * the bark from the ground, triggered the one before a merge; OnLateFrame clears both once if
 * AdditionalBark is set.
 */
#include "game/yard/traits/Barky.h"

#include <algorithm>
#include <cmath>

#include "audio/AudioPlayHelper.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/physics/Contact.h"
#include "engine/physics/Rigidbody.h"
#include "game/catalogue/Memory.h"
#include "game/catalogue/ScrumbleExtensions.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/common/ScrumblePlatform.h"
#include "game/common/Settings.h"
#include "game/effects/ParticleManager.h"
#include "game/effects/ScrumbleHaptics.h"
#include "game/effects/ScrumbleParticle.h"
#include "game/run/GameManager.h"
#include "game/yard/Dog.h"
#include "game/yard/YardDogAnimator.h"

namespace Scrumble {

namespace {

constexpr char kCompleted[] = "barkCompleted";

}  // namespace

void Barky::OnStart()
{
    // The cooldown counts from here, so a dog that lands at once still waits for its first bark.
    lastBarkTime_ = engine::Time::Now();
    Listen(GameEvents::OnEntityAboutToMerge, &Barky::OnEntityAboutToMerge);
}

void Barky::OnEntityAboutToMerge(Ref<YardEntity> entity)
{
    // A merge waits neither for the ground nor for the cooldown.
    if (entity && entity == ThisEntity() && !triggered && IsEnabled())
        Bark();
}

void Barky::OnContactBegin(const engine::Contact&)
{
    grounded_ = true;
}

void Barky::OnContactStay(const engine::Contact&)
{
    // Repeated here because the end of one contact clears the flag while another may still hold
    // the dog.
    grounded_ = true;
}

void Barky::OnContactEnd(const engine::Contact&)
{
    grounded_ = false;
}

void Barky::UpdateTrait()
{
    if (BarkCompleted || !grounded_ || engine::Time::Now() < lastBarkTime_ + barkCooldown)
        return;
    Bark();
    lastBarkTime_ = engine::Time::Now();
}

void Barky::OnLateFrame(float)
{
    if (!triggered || !AdditionalBark || additionalBarkUsed_)
        return;
    triggered = BarkCompleted = false;
    additionalBarkUsed_ = true;
}

void Barky::Bark()
{
    // Set before the checks, so a bark that is aborted there counts as triggered, but not as
    // completed.
    triggered = true;
    YardEntity* entity = ThisEntity();
    if (!entity) {
        Log::Warning("[Barky] ThisEntity is null, aborting Bark()");
        return;
    }
    if (!GameManager::Instance()) {
        Log::Error("[Barky] GameManager.Instance is null, aborting Bark()");
        return;
    }
    const Vector3 place = Object().Position();
    if (ParticleManager* particles = Instance().Particles())
        if (ScrumbleParticle* rings = particles->SpawnParticle("barky", place))
            rings->Play();
    if (auto* animator = Object().Get<YardDogAnimator>())
        animator->Bark();
    ObjectsBarkedAt.clear();
    if (const auto* dog = dynamic_cast<const Dog*>(entity); dog && dog->dogBarkSFX)
        Sonwick::AudioPlayHelper::Play(dog->dogBarkSFX.Get(), place);
    ScrumbleHaptics::Bark(*this);

    if (const SettingsAsset* settings = Settings::Instance()) {
        Push(*settings);
        if (IScrumblePlatform* platform = Instance().Platform())
            platform->IncrementStat("STAT_BARKS", int(ObjectsBarkedAt.size()), false);
        else
            Log::Error("[Barky] Game.Platform is null - can't increment stats");
    } else {
        Log::Error("[Barky] GameSettings null, aborting force logic");
    }
    BarkCompleted = true;
    // Comes after Push, so listeners find the bodies that were hit in ObjectsBarkedAt.
    OnBark(*this);
}

void Barky::Push(const SettingsAsset& settings)
{
    const float radius = settings.GetValue("BarkRadiusDefault") + barkAdditionalRadius * 0.5f;
    const float baseForce = settings.GetValue("BarkForceDefault") + barkAdditionalForce * 0.5f;
    const float massFactor = settings.GetValue("BarkMassMultiplier");
    const float downFactor = settings.GetValue("BarkDownwardsForceMultiplier");
    const float nearFactor = settings.GetValue("BarkDistanceMultiplier") * 0.5f;
    // A setting of 2 makes nearFactor 1, and the push is then not weakened by distance within the
    // radius; other values let it fade.
    const bool fades = std::abs(1 - nearFactor) >= 1e-6f * std::max(std::abs(nearFactor), 1.0f);

    for (const Ref<YardEntity>& other : YardEntity::ActiveEntities()) {
        if (!other || other->IsDestroyed() || &other->Object() == &Object() || !other->Body())
            continue;
        const Vector2 way = other->Object().Position().XY() - Object().Position().XY();
        const float squared = way.LengthSquared();
        if (squared > radius * radius)
            continue;
        ObjectsBarkedAt.push_back(other);
        const float mass = other->Body()->Mass();
        // Bodies up to mass 1 get no mass factor. With a massFactor of 0.5, mass 3 gives 1.5 times
        // as much.
        float force = baseForce * (mass > 1 ? mass * massFactor : 1) * nearFactor;
        // Half the radius away 0.75 of the force is left, at the edge nothing.
        if (fades)
            force *= 1 - squared / (radius * radius);
        const Vector2 direction = way.Normalized();
        AddScaledForce(other->Body(), {direction.x * force, direction.y * downFactor * force},
                       engine::ForceMode::Impulse);
        // A second push goes straight up, whatever the direction of the body.
        AddScaledForce(other->Body(), {0, force}, engine::ForceMode::Impulse);
    }
}

void Barky::Remember(Memory& memory)
{
    Trait::Remember(memory);
    // The used additional bark is kept along with the completed one, so that remembering the dog
    // doesn't grant it anew.
    memory(kCompleted, BarkCompleted)("barkedAgain", additionalBarkUsed_);
}

}  // namespace Scrumble
