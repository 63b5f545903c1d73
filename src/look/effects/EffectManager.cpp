/*
 * Keeps the list of running effects, moves them on and loads effects by their id. An instance is
 * offered to the sub managers first and joins this list only if none of them takes it and it has
 * no container yet. Update moves the effects on, then the sub managers, and removes what is over
 * last. Loading may finish after the manager is gone, so the waiting callback reaches it only
 * through a weak pointer.
 */
#include "look/effects/EffectManager.h"

#include <algorithm>

#include "look/effects/EffectTrigger.h"

namespace Tamsel {

EffectRef IEffectData::ApplyEffect()
{
    return ApplyEffect(&EffectTrigger::None(), Singletons::EffectManager);
}

void UpdateEffects(const std::vector<EffectRef>& effects)
{
    if (effects.empty())
        return;
    // Updates may change the list, so the loop runs over a copy. Each entry is looked up again in
    // the live list: one removed meanwhile is skipped, and one added waits for the next call.
    const std::vector<EffectRef> now = effects;
    for (const EffectRef& effect : now)
        if (effect && std::ranges::any_of(effects, [&](const EffectRef& e) { return e.Value() == effect.Value(); }))
            effect->UpdateEffectInstance();
}

EffectManager::EffectManager(IPoolManager* poolManager) : life_(std::make_shared<EffectManager*>(this))
{
    Initialise(poolManager);
}

EffectManager::~EffectManager()
{
    // Instances can outlive the manager and must not keep a pointer to it.
    for (const EffectRef& effect : activeEffects_)
        if (effect)
            effect->SetContainer(nullptr);
    // Another manager may have taken the place since; that one stays.
    if (Singletons::EffectManager == this)
        Singletons::EffectManager = nullptr;
}

void EffectManager::Initialise(IPoolManager* poolManager)
{
    pooling_ = poolManager;
    Singletons::EffectManager = this;
}

bool EffectManager::RegisterEffectInstance(const EffectRef& instance)
{
    for (IEffectManager* manager : subManagers_)
        if (manager->RegisterEffectInstance(instance))
            return false;
    if (!instance)
        return false;
    // The parts of an EffectObject arrive with their container set. They stay out of this list, or
    // they would be updated twice per frame.
    if (!instance->Container()) {
        instance->SetContainer(this);
        activeEffects_.push_back(instance);
    }
    return instance->Container() == this;
}

bool EffectManager::ReleaseEffectInstance(IEffectInstance& instance)
{
    for (IEffectManager* manager : subManagers_)
        if (manager->ReleaseEffectInstance(instance))
            return true;
    return std::erase_if(activeEffects_, [&](const EffectRef& effect) { return effect.Value() == &instance; }) > 0;
}

void EffectManager::Update()
{
    UpdateEffects(activeEffects_);
    for (IEffectManager* manager : subManagers_)
        manager->Update();
    // Comes last so that it sees the durations already counted down in this frame.
    DisposableExtensions::UpdateRemovables(*this);
}

engine::AssetLoad<IEffectData> EffectManager::GetEffect(const std::string& id) const
{
    const std::vector<engine::AssetLocation> effects = engine::Assets::Find({"effect"});
    // An unknown id gives an empty handle without starting a load.
    const bool isKnown = std::ranges::find(effects, id, &engine::AssetLocation::address) != effects.end();
    return isKnown ? engine::Assets::Load<IEffectData>(id) : engine::AssetLoad<IEffectData>();
}

void EffectManager::ApplyEffect(std::shared_ptr<EffectTrigger> trigger, std::string id, Callback callback)
{
    const engine::AssetLoad<IEffectData> load = GetEffect(id);
    if (!load.IsValid())
        return;
    // The weak pointer to life_ expires with the manager, and an effect that is loaded later is
    // then dropped without calling back. The trigger is shared to last until then.
    load.Then([load, trigger = std::move(trigger), callback = std::move(callback),
               life = std::weak_ptr<EffectManager*>(life_)] {
        const std::shared_ptr<IEffectData> data = load.Result();
        const std::shared_ptr<EffectManager*> self = life.lock();
        if (!data || !self)
            return;
        const EffectRef instance = data->ApplyEffect(trigger.get(), *self);
        if (callback)
            callback(instance);
    });
}

void EffectManager::ApplyEffect(std::shared_ptr<EffectTrigger> trigger, Callback callback)
{
    if (const auto* wish = dynamic_cast<const IEffectID*>(trigger.get())) {
        // Read before the trigger is moved away, as wish points into it.
        const std::string id = wish->EffectID();
        ApplyEffect(std::move(trigger), id, std::move(callback));
    }
}

}  // namespace Tamsel
