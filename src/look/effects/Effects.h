#pragma once

#include <string>

#include "foundation/ISerializableInterface.h"
#include "foundation/pools/Disposables.h"
#include "foundation/references/SerInt.h"

namespace Tamsel {

class IPoolManager;
class EffectTrigger;

// An effect is described by data, and each time it is played there is an instance of it. Instances live in containers:
// the effect manager, or another effect of several parts. What has caused an effect travels with it as a trigger.

class IEffectData;
class IEffectInstance;
class IEffectManager;

/// Some instances are components, some plain objects that live for as long as their container holds them.
using EffectRef = SerInt<IEffectInstance>;

class IEffectInstanceContainer : public virtual ISerializableInterface {
public:
    /// The one at the root, or null.
    virtual IEffectManager* Manager() = 0;
    /// Answers whether the instance belongs to this container now.
    virtual bool RegisterEffectInstance(const EffectRef& instance) = 0;
    virtual bool ReleaseEffectInstance(IEffectInstance& instance) = 0;
};

class IEffectInstance : public virtual IManagedDisposable {
public:
    virtual IEffectInstanceContainer* Container() const = 0;  ///< null until it is registered
    virtual void SetContainer(IEffectInstanceContainer* container) = 0;
    virtual void UpdateEffectInstance() = 0;
};

class IEffectInstanceInit : public virtual IEffectInstance {
public:
    virtual void InitialiseEffectInstance(EffectTrigger* trigger, IEffectData* data) = 0;
};

class IEffectManager : public virtual IEffectInstanceContainer {
public:
    virtual IPoolManager* EffectPooling() const = 0;  ///< where effects take their objects from
    IEffectManager* Manager() override { return this; }
    virtual void Update() {}
};

class IEffectData : public virtual ISerializableInterface {
public:
    /// Both may be null. What it answers is empty if there is nothing to keep.
    virtual EffectRef ApplyEffect(EffectTrigger* trigger, IEffectInstanceContainer* container) = 0;
    /// Without a cause, in the current manager.
    EffectRef ApplyEffect();
};

/// A trigger that says which effect it wants.
class IEffectID {
public:
    virtual ~IEffectID() = default;
    virtual std::string EffectID() const = 0;
};

struct Singletons {
    /// Set by the manager itself.
    static inline IEffectManager* EffectManager = nullptr;
};

}  // namespace Tamsel
