#pragma once

#include <memory>

#include "look/effects/Effects.h"

namespace engine {
class Template;
}

namespace Tamsel {

/// Slows the game down, or speeds it up, for so many seconds of the player's clock.
struct SetTimeScale final : IEffectData {
    class TimeEffectInstance final : public IEffectInstance, public IManagedDisposableDuration {
    public:
        TimeEffectInstance(float seconds, float scale) : duration(seconds), TimeScale(scale) {}

        float duration;  ///< -1: until it is disposed
        float TimeScale;

        float Duration() const override { return duration; }
        IEffectInstanceContainer* Container() const override { return container_; }
        void SetContainer(IEffectInstanceContainer* container) override { container_ = container; }
        void UpdateEffectInstance() override;
        bool QueueForDispose() const override { return IManagedDisposableDuration::QueueForDispose(); }
        void Dispose() override;

    private:
        IEffectInstanceContainer* container_ = nullptr;
    };

    float length = 0.1f;
    float timeScale = 1;

    using IEffectData::ApplyEffect;
    EffectRef ApplyEffect(EffectTrigger* trigger, IEffectInstanceContainer* container) override;
};

/// Lets an object from the pool appear, which is an effect itself. The trigger may say where: "parent", "position" and
/// "size".
struct SpawnPrefab final : IEffectData {
    std::shared_ptr<engine::Template> prefab;
    SerInt<IEffectInstanceContainer> parentContainer;
    SerInt<IEffectData> effectInstanceData;

    using IEffectData::ApplyEffect;
    EffectRef ApplyEffect(EffectTrigger* trigger, IEffectInstanceContainer* container) override;
};

}  // namespace Tamsel
