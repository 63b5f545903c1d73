#pragma once

#include <memory>

#include "look/effects/ParticleEffect.h"

namespace engine {
class Collider;
}

namespace Tamsel {

/// Lets particles appear in an area, one after another: within a collider, the rectangle of its object, or at its
/// place. Ranges are drawn from x to y.
class ParticleSpawner final : public ParticleEffect, public IDuration, public ILevelObject {
public:
    float effectDuration = 0;
    std::shared_ptr<engine::Template> particlePrefab;
    engine::Ref<engine::SceneObject> particleParent;
    int maximumParticleCount = 10;  ///< it counts as one itself
    engine::Vector2 particleDuration{2, 2};
    engine::Vector2 particleInterval{5, 5};  ///< seconds
    engine::Vector2 particlesOnEnable{0, 0};
    engine::Ref<engine::Collider> positionBounds;
    engine::Vector3 positionOffset;
    float rotationOffsetAngle = 0;
    float nextSpawnTimer = 0;

    void SpawnParticle();
    void SetInstanceTransform(engine::SceneObject& instance) const;

    void UpdateEffectInstance() override;
    void InitialiseEffectInstance(EffectTrigger* trigger, IEffectData* data) override;
    void Dispose() override;
    float Duration() const override { return effectDuration; }
    void SetActive(std::optional<bool> active) override { SetEnabled(active.value_or(!IsEnabled())); }
    void SetLevelLayer(int layer) override;

private:
    void OnEnable() override;
};

}  // namespace Tamsel
