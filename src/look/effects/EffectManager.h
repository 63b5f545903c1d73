#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/assets/Assets.h"
#include "look/effects/Effects.h"

namespace Tamsel {

/// Holds whatever effects are playing, moves them on each frame and ends those that are over.
class EffectManager final : public IEffectManager, public IDisposableManager<IEffectInstance> {
public:
    using Callback = std::function<void(const EffectRef&)>;

    explicit EffectManager(IPoolManager* poolManager);
    ~EffectManager() override;

    /// Takes the place of the current manager.
    void Initialise(IPoolManager* poolManager);
    IPoolManager* EffectPooling() const override { return pooling_; }
    /// Is asked first whenever an instance comes or goes. Not owned.
    void RegisterSubManager(IEffectManager& manager) { subManagers_.push_back(&manager); }

    bool RegisterEffectInstance(const EffectRef& instance) override;
    bool ReleaseEffectInstance(IEffectInstance& instance) override;
    void Update() override;

    /// An effect among the assets with the label "effect"; an empty handle if there is none.
    engine::AssetLoad<IEffectData> GetEffect(const std::string& id) const;
    /// Plays it once it is loaded. An unknown one does nothing.
    void ApplyEffect(std::shared_ptr<EffectTrigger> trigger, std::string id, Callback callback = {});
    /// The one that the trigger asks for, if it does.
    void ApplyEffect(std::shared_ptr<EffectTrigger> trigger, Callback callback = {});

    std::vector<EffectRef>& Active() override { return activeEffects_; }
    std::vector<EffectRef>& RemoveQueue() override { return removeQueue_; }

private:
    IPoolManager* pooling_ = nullptr;
    std::vector<IEffectManager*> subManagers_;
    std::vector<EffectRef> activeEffects_, removeQueue_;
    std::shared_ptr<EffectManager*> life_;  // for those who wait for an effect to be loaded
};

/// Moves all on. They may start and end others meanwhile.
void UpdateEffects(const std::vector<EffectRef>& effects);

}  // namespace Tamsel
