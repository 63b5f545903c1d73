/*
 * Declares an asset that lists effects and the instance that plays them together. PlayEffect makes
 * the instance, registers it and applies each effect with it as the container, so that calls go
 * down to the parts and requests for the manager go up.
 */
#pragma once

#include <vector>

#include "engine/assets/Asset.h"
#include "look/effects/Effects.h"

namespace Tamsel {

/// Several effects played as one, which is over when all of them are.
class EffectObject final : public engine::Asset, public IEffectData {
public:
    class EffectObjectInstance final : public IEffectInstance, public IEffectInstanceContainer {
    public:
        explicit EffectObjectInstance(float forceDuration) : forceDuration_(forceDuration) {}
        ~EffectObjectInstance() override;

        IEffectInstanceContainer* Container() const override { return container_; }
        void SetContainer(IEffectInstanceContainer* container) override { container_ = container; }
        void UpdateEffectInstance() override;
        bool QueueForDispose() const override;
        void Dispose() override;

        // Asks upwards through nested instances; null if the chain ends before a manager.
        IEffectManager* Manager() override { return container_ ? container_->Manager() : nullptr; }
        bool RegisterEffectInstance(const EffectRef& instance) override;
        bool ReleaseEffectInstance(IEffectInstance& instance) override;

        const std::vector<EffectRef>& SubInstances() const { return subInstances_; }

    private:
        float forceDuration_;
        std::vector<EffectRef> subInstances_;
        // Not owned; the container clears it when it goes first.
        IEffectInstanceContainer* container_ = nullptr;
    };

    float forceDuration = -1;  ///< above 0 all parts that can last as long do
    // Started in this order; empty entries are skipped.
    std::vector<SerInt<IEffectData>> Effects;

    using IEffectData::ApplyEffect;
    EffectRef ApplyEffect(EffectTrigger* trigger, IEffectInstanceContainer* container) override
    {
        return EffectRef(PlayEffect(trigger, container));
    }
    // Without a container the caller has to keep the result and update it, since nothing else
    // holds it and its destruction detaches the parts.
    std::shared_ptr<EffectObjectInstance> PlayEffect(EffectTrigger* trigger = nullptr,
                                                     IEffectInstanceContainer* container = nullptr);
};

}  // namespace Tamsel
