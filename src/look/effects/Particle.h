#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "foundation/Contracts.h"
#include "foundation/ILevelObject.h"
#include "foundation/modifiers/FloatMods.h"
#include "foundation/pools/Pooling.h"
#include "look/effects/Effects.h"

namespace engine {
class Visual;
}

namespace Tamsel {

class IParticle : public virtual IManagedDisposable, public IInitialiser<float> {
public:
    virtual std::vector<engine::Visual*> Renderers() const = 0;
};

/// An animated thing that comes and goes. Its first `Dispose` says that it is over, the next one gives it back to its
/// pool; whoever keeps it sees to that.
class Particle final : public engine::Component,
                       public IParticle,
                       public IEffectInstance,
                       public IAnimatorRef,
                       public IPoolObject,
                       public ILevelObject {
public:
    Particle();

    engine::Ref<engine::Animator> animator;
    FloatMod animStartTimer;  ///< where in the animation it begins; 1 is once through. Usually anywhere
    FloatMod animSpeed;
    std::vector<std::string> startingAnimationChoice;  ///< names of states; without any, the one that plays

    void StartAnimation();
    /// Begins a life of so many seconds, for everything on it that asks how long it may last.
    void Initialise(float duration) override;
    void Dispose() override;
    bool QueueForDispose() const override { return isOver_; }
    std::vector<engine::Visual*> Renderers() const override;
    engine::Animator* Animator() const override { return animator.Get(); }

    IEffectInstanceContainer* Container() const override { return container_; }
    void SetContainer(IEffectInstanceContainer* container) override { container_ = container; }
    void UpdateEffectInstance() override {}

    void OnGet(IPool& pool) override;
    void OnRelease() override {}
    void SetActive(std::optional<bool>) override {}
    void SetLevelLayer(int layer) override;

private:
    void OnStart() override;

    bool isOver_ = false;
    bool hasBegun_ = false;
    IEffectInstanceContainer* container_ = nullptr;
};

}  // namespace Tamsel
