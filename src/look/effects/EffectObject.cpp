/*
 * Plays a list of effects as one instance that is itself the container of its parts. Updates and
 * disposal pass from it to the parts, while registering and releasing a part is also reported up
 * to the manager.
 */
#include "look/effects/EffectObject.h"

#include <algorithm>

#include "look/effects/EffectManager.h"

namespace Tamsel {

std::shared_ptr<EffectObject::EffectObjectInstance> EffectObject::PlayEffect(EffectTrigger* trigger,
                                                                             IEffectInstanceContainer* container)
{
    auto instance = std::make_shared<EffectObjectInstance>(forceDuration);
    // Has to come before the parts are applied: they find the manager, and with it the pool,
    // through this instance's container.
    if (container)
        container->RegisterEffectInstance(EffectRef(instance));
    for (const SerInt<IEffectData>& effect : Effects)
        if (effect)
            effect->ApplyEffect(trigger, instance.get());
    return instance;
}

EffectObject::EffectObjectInstance::~EffectObjectInstance()
{
    // A part that belongs to another container by now keeps it.
    for (const EffectRef& part : subInstances_)
        if (part && part->Container() == this)
            part->SetContainer(nullptr);
}

void EffectObject::EffectObjectInstance::UpdateEffectInstance()
{
    UpdateEffects(subInstances_);
}

bool EffectObject::EffectObjectInstance::QueueForDispose() const
{
    // Also true without any parts, so an empty effect is over at once.
    return std::ranges::all_of(subInstances_, [](const EffectRef& part) { return !part || part->QueueForDispose(); });
}

void EffectObject::EffectObjectInstance::Dispose()
{
    // A copy, so that a part released during its disposal doesn't disturb the loop.
    const std::vector<EffectRef> parts = subInstances_;
    for (const EffectRef& part : parts)
        if (part)
            part->Dispose();
}

bool EffectObject::EffectObjectInstance::RegisterEffectInstance(const EffectRef& instance)
{
    if (!instance)
        return false;
    if (!instance->Container()) {
        instance->SetContainer(this);
        subInstances_.push_back(instance);
        // Parts are initialised before they register, so this replaces the duration they chose
        // themselves. Parts without IDurationSet keep their own.
        if (auto* lasting = dynamic_cast<IDurationSet*>(instance.Value()); lasting && forceDuration_ > 0)
            lasting->SetDuration(forceDuration_);
    }
    // The manager's sub managers get to see the part too. EffectManager doesn't adopt it, as its
    // container is set.
    if (IEffectManager* manager = Manager())
        manager->RegisterEffectInstance(instance);
    return instance->Container() == this;
}

bool EffectObject::EffectObjectInstance::ReleaseEffectInstance(IEffectInstance& instance)
{
    const auto isIt = [&](const EffectRef& part) { return part.Value() == &instance; };
    // Stops here for an instance that isn't a part, so the manager isn't told about it.
    if (std::erase_if(subInstances_, isIt) == 0)
        return false;
    if (IEffectManager* manager = Manager())
        manager->ReleaseEffectInstance(instance);
    return true;
}

}  // namespace Tamsel
