/*
 * Runs one pooled particle effect from the moment it is taken until it is given back. OnStep ends
 * it when its lifetime is used up or, with killWhenNotEmitting, when no particle is left; both
 * ways go through Release. OnArrive adds up the hits meanwhile, and Settle hands out the sum once,
 * on return to the pool or on destruction.
 */
#include "game/effects/ScrumbleParticle.h"

#include "engine/objects/SceneObject.h"
#include "engine/objects/World.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/view/SortingLayers.h"
#include "game/common/Locator.h"
#include "game/effects/IParticleFollowTarget.h"
#include "game/effects/ParticleManager.h"

namespace Scrumble {

namespace {
constexpr float kGracePeriod = 0.2f;  // before the first particle has come
}

void ScrumbleParticle::OnCreate()
{
    particles_ = Object().Get<engine::ParticleSystem>();
    if (particles_)
        Listen(particles_->onArrive, &ScrumbleParticle::OnArrive);
    if (useGlobalScale)
        Object().SetLocalScale(0.5f);
    activeLifetime_ = lifetime;
    gracePeriod_ = kGracePeriod;
    if (ParticleManager* particles = addAsExistingInstance ? Instance().Particles() : nullptr)
        particles->AddExistingParticle(*this);
}

void ScrumbleParticle::SetBurst(const engine::ParticleBurst& burst)
{
    if (particles_)
        particles_->bursts = {burst};
}

void ScrumbleParticle::SetSorting(std::string_view sortingLayerName, int sortingOrder)
{
    if (!particles_)
        return;
    particles_->sortingLayer = engine::SortingLayers::Find(sortingLayerName);
    particles_->sortingOrder = sortingOrder;
}

void ScrumbleParticle::Play()
{
    if (particles_)
        particles_->Play();
    activeLifetime_ = lifetime;
    limited_ = true;
    gracePeriod_ = kGracePeriod;
}

void ScrumbleParticle::Stop()
{
    if (particles_)
        particles_->Stop();
    limited_ = false;
}

void ScrumbleParticle::StopAndRelease()
{
    Stop();
    Release();
}

void ScrumbleParticle::OnGet(std::string poolId)
{
    id = std::move(poolId);
    activeLifetime_ = lifetime;
    limited_ = true;
    gracePeriod_ = kGracePeriod;
    // The last use was settled in OnRelease, so its hits must not count for the next one.
    totalHitCount_ = 0;
    followTarget = nullptr;
}

void ScrumbleParticle::OnRelease()
{
    Settle();
    OnEnterTrigger = nullptr;
    if (particles_) {
        particles_->Stop();
        particles_->Clear();
    }
}

void ScrumbleParticle::OnDestroy()
{
    if (World::Current().IsClosing())
        return;
    Settle();
    if (ParticleManager* particles = addAsExistingInstance ? Instance().Particles() : nullptr)
        particles->RemoveExistingParticle(*this);
}

void ScrumbleParticle::Settle()
{
    // The callback is taken out before it is called, so OnDestroy after OnRelease, or a callback
    // that ends the effect itself, cannot report the hits twice.
    if (const auto settle = std::exchange(OnDestroyedWithHits, nullptr))
        settle(totalHitCount_);
}

void ScrumbleParticle::Release()
{
    if (!Object().IsActive())
        return;  // it is back already
    if (ParticleManager* manager = Instance().Particles())
        manager->Release(*this);
    else
        Object().Destroy();
}

void ScrumbleParticle::OnFrame(float)
{
    if (!followTarget)
        return;
    if (followPosition)
        Object().SetPosition(followTarget->ParticleFollowPosition());
    if (followRotation)
        Object().SetRotation(followTarget->ParticleFollowRotation());
}

void ScrumbleParticle::OnStep(float seconds)
{
    if (particles_ && killWhenNotEmitting) {
        // A system that has just started has no particles yet and would be released at once. Until
        // the grace period is over the lifetime stands still too: with steps of 0.15 s the first
        // leaves 0.05 and returns, and the second is the first to take from activeLifetime_.
        gracePeriod_ -= seconds;
        if (gracePeriod_ > 0)
            return;
        if (particles_->Count() == 0) {
            Release();
            return;
        }
    }
    // After Stop nothing is subtracted, so the effect stays until its particles are gone or it is
    // released explicitly.
    if (limited_ && (activeLifetime_ -= seconds) <= 0)
        Release();
}

void ScrumbleParticle::OnArrive(int count)
{
    totalHitCount_ += count;
    if (OnEnterTrigger)
        OnEnterTrigger(count);
}

}  // namespace Scrumble
