#pragma once

#include <vector>

#include "look/camera/ICamera.h"
#include "look/effects/Particle.h"

namespace Tamsel {

/// An effect made of particles. It ends only when it is told to.
class ParticleEffect : public engine::Component,
                       public IEffectInstanceInit,
                       public IParticle,
                       public IDisposableManager<IParticle> {
public:
    IPoolManager* Pooling = nullptr;  ///< without one, that of the game; both outlive all scenes

    std::vector<SerInt<IParticle>>& Active() override { return activeInstances_; }
    std::vector<SerInt<IParticle>>& RemoveQueue() override { return removeQueue_; }
    void Dispose() override;
    bool QueueForDispose() const override { return false; }
    std::vector<engine::Visual*> Renderers() const override;
    void Initialise(float) override {}

    IEffectInstanceContainer* Container() const override { return container_; }
    void SetContainer(IEffectInstanceContainer* container) override { container_ = container; }
    void UpdateEffectInstance() override {}
    void InitialiseEffectInstance(EffectTrigger*, IEffectData*) override {}

protected:
    void OnCreate() override;
    void OnFrame(float seconds) override;
    IPoolManager* Pools() const { return Pooling ? Pooling : Tamsel::Pooling::manager; }

private:
    std::vector<SerInt<IParticle>> activeInstances_, removeQueue_;  // the first one is itself
    IEffectInstanceContainer* container_ = nullptr;
};

/// One that stays before the camera.
class CameraParticleEffect final : public ParticleEffect {
public:
    ICamera* Camera() const { return camera_.Value(); }
    void SetCamera(SerInt<ICamera> camera);

private:
    SerInt<ICamera> camera_;
};

}  // namespace Tamsel
