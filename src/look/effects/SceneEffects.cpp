/*
 * Makes effects and registers them with a container: one holds the game's time scale, the other is
 * an object taken from a pool. The time effect does its work in its updates, while a spawned
 * object is placed at once and then runs as an effect of its own.
 */
#include "look/effects/SceneEffects.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/objects/World.h"
#include "foundation/pools/Pooling.h"
#include "look/effects/EffectTrigger.h"

namespace Tamsel {

using engine::SceneObject;

EffectRef SetTimeScale::ApplyEffect(EffectTrigger*, IEffectInstanceContainer* container)
{
    const EffectRef instance(std::make_shared<TimeEffectInstance>(length, timeScale));
    if (container)
        container->RegisterEffectInstance(instance);
    return instance;
}

// Sets the scale again in each update, so a reset to 1 by another effect lasts only until then.
// The rest is counted in unscaled time, so that even a scale of 0 comes to an end. Once at 0 it no
// longer touches the scale.
void SetTimeScale::TimeEffectInstance::UpdateEffectInstance()
{
    const bool isEndless = !QueueForDispose() && duration < 0;
    if (duration <= 0 && !isEndless)
        return;
    engine::Time::SetScale(TimeScale);
    if (isEndless)
        return;
    // It stops at 0, since -1 would mean for ever.
    duration = std::max(duration - engine::Time::UnscaledDelta(), 0.0f);
    if (duration <= 0)
        engine::Time::SetScale(1);
}

void SetTimeScale::TimeEffectInstance::Dispose()
{
    engine::Time::SetScale(1);
}

EffectRef SpawnPrefab::ApplyEffect(EffectTrigger* trigger, IEffectInstanceContainer* container)
{
    // A container set here wins over the one passed in, and the trigger's parent is then ignored
    // as well.
    if (parentContainer)
        container = parentContainer.Value();
    if (!prefab)
        return {};
    if (!container) {
        engine::Log::Error("SpawnPrefab - could not find target container for effect " + prefab->Name());
        return {};
    }
    const IEffectManager* manager = container->Manager();
    IPoolManager* pools = manager ? manager->EffectPooling() : Pooling::manager;
    SceneObject* object = pools ? pools->Get(*prefab) : nullptr;
    if (!object)
        return {};
    if (trigger) {
        SceneObject* parent = nullptr;
        // The parent comes before position and size, so that changing it can't disturb them.
        if (!parentContainer && trigger->GetData(parent, "parent") && parent)
            object->SetParent(parent);
        if (engine::Vector2 position; trigger->GetData(position, "position"))
            object->SetPosition(engine::Vector3(position));
        if (float size = 1; trigger->GetData(size, "size"))
            object->SetLocalScale(size);
    }
    auto* instance = object->Get<IEffectInstance>();
    if (!instance)
        return {};
    const EffectRef result{engine::Ref<IEffectInstance>(instance)};
    // An object from the pool may still hold the container of its last use.
    instance->SetContainer(nullptr);
    container->RegisterEffectInstance(result);
    // This has to follow the registration: ParticleSpawner, for one, asks its container for the
    // pool here.
    if (auto* init = dynamic_cast<IEffectInstanceInit*>(instance); init && effectInstanceData)
        init->InitialiseEffectInstance(trigger, effectInstanceData.Value());
    return result;
}

}  // namespace Tamsel
