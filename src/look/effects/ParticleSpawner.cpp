/*
 * Takes particles from a pool at intervals, puts each somewhere in an area and gives it a lifetime
 * and a layer. What it spawns joins the list of ParticleEffect, whose size limits further
 * spawning. InitialiseEffectInstance takes the pool from the container's manager, so the container
 * has to be set before it is called.
 */
#include "look/effects/ParticleSpawner.h"

#include <cmath>

#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "foundation/helpers/VectorExtensions.h"
#include "look/helpers/Volume.h"

namespace Tamsel {

using engine::SceneObject;
using engine::Vector3;

void ParticleSpawner::OnEnable()
{
    // The draw is rounded to a whole number, so 2.6 spawns three; 0 or less spawns none.
    for (int left = int(std::nearbyint(VectorExtensions::RandomRangeValue(particlesOnEnable))); left > 0; --left)
        SpawnParticle();
}

void ParticleSpawner::SpawnParticle()
{
    IPoolManager* pools = Pools();
    // With the effect itself in the list, a maximum of 10 leaves room for nine particles. A spawn
    // refused here isn't made up for later.
    if (int(Active().size()) >= maximumParticleCount || !pools || !particlePrefab)
        return;
    SceneObject* instance = pools->Get(*particlePrefab, particleParent.Get());
    if (!instance)
        return;
    SetInstanceTransform(*instance);
    const float duration = VectorExtensions::RandomRangeValue(particleDuration);
    auto* particle = instance->Get<IParticle>();
    if (!particle)
        return;
    particle->Initialise(duration);
    if (auto* levelObject = dynamic_cast<ILevelObject*>(particle))
        levelObject->SetLevelLayer(Object().layer);
    Active().emplace_back(engine::Ref<IParticle>(particle));
}

void ParticleSpawner::SetInstanceTransform(SceneObject& instance) const
{
    Vector3 place = Object().Position();
    if (positionBounds) {
        place = Vector3(RandomBoundsPoint(*positionBounds, 100));
    } else if (const engine::RectTransform* rect = Object().Rect()) {
        const engine::Rect area = rect->LocalRect();
        const float x = engine::Sparkle::RandomValue();
        const float y = engine::Sparkle::RandomValue();
        // The area is in local coordinates: with x at -50, a width of 100 and a draw of 0.25, the
        // local x is -25.
        place = Object().ToWorld({area.x + x * area.width, area.y + y * area.height, 0});
    }
    instance.SetPosition(place + positionOffset);
    instance.SetAngle(rotationOffsetAngle);
}

void ParticleSpawner::UpdateEffectInstance()
{
    nextSpawnTimer -= engine::Time::Delta();
    if (nextSpawnTimer < 0) {
        SpawnParticle();
        // The new interval replaces what was overshot instead of adding to it, so a long frame
        // still spawns only one.
        nextSpawnTimer = VectorExtensions::RandomRangeValue(particleInterval);
    }
    DisposableExtensions::UpdateRemovables<IParticle>(*this);
}

void ParticleSpawner::InitialiseEffectInstance(EffectTrigger*, IEffectData*)
{
    if (IEffectManager* manager = Container() ? Container()->Manager() : nullptr)
        Pooling = manager->EffectPooling();
}

void ParticleSpawner::Dispose()
{
    ParticleEffect::Dispose();
    if (IPoolManager* pools = Pools())
        pools->Release(Object());
}

void ParticleSpawner::SetLevelLayer(int layer)
{
    // Particles spawned from now on get this layer; those already out keep theirs.
    Object().layer = layer;
}

}  // namespace Tamsel
