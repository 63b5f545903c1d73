#pragma once

#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "engine/objects/Tracked.h"
#include "foundation/ISerializableInterface.h"
#include "foundation/pools/ObjectPool.h"

namespace engine {
class SceneObject;
class Template;
}  // namespace engine

namespace Tamsel {

class IPoolManager;

class IPool {
public:
    virtual ~IPool() = default;
    virtual engine::Tracked* Template() const = 0;
    virtual IPoolManager* Manager() const = 0;
    virtual bool Release(engine::Tracked& object) = 0;
    virtual engine::Tracked* Get() = 0;
};

template <class T>
class ITypedPool : public IPool {
public:
    virtual T* GetTyped() = 0;
};

/// Holds several classes of objects, and gives one of the class that is wanted; null if there is none.
class ISubTypedPool : public IPool {
public:
    virtual engine::Tracked* GetSubType(std::type_index type) = 0;
};

/// Told when it leaves its pool and when it comes back.
class IPoolObject {
public:
    virtual ~IPoolObject() = default;
    virtual void OnGet(IPool& pool) = 0;
    virtual void OnRelease() = 0;
};

/// Knows the id of its pool.
class IDObject {
public:
    virtual ~IDObject() = default;
    virtual std::string ID() const = 0;
    virtual void OnGet(std::string_view id) = 0;
    virtual void OnRelease() = 0;
};

/// Pools of objects made from templates.
class IPoolManager : public ISerializableInterface {
public:
    virtual IPool* GetPool(const std::string& id, engine::Template& source) = 0;
    /// Null when it can't be made.
    virtual engine::SceneObject* Get(const std::string& id, engine::Template& source,
                                     engine::SceneObject* parent = nullptr) = 0;
    /// From the pool with the name of the template.
    engine::SceneObject* Get(engine::Template& source, engine::SceneObject* parent = nullptr);
    virtual bool Release(engine::SceneObject& object) = 0;
    virtual bool Release(const std::string& id, engine::SceneObject& object) = 0;
    virtual std::vector<engine::SceneObject*> GetActiveInstances(const std::string& id) const = 0;
};

/// Pools of one kind of component, by id.
template <class T>
class IEnginePoolManager : public ISerializableInterface {
public:
    virtual Pooling::IObjectPool<engine::Ref<T>>* GetPool(std::string_view id) = 0;  ///< null: there is none
    virtual T* Get(std::string_view id) = 0;
    virtual bool Release(T& object) = 0;
    virtual bool Release(std::string_view id, T& object) = 0;
};

namespace Pooling {

/// Where effects give themselves back. Set by whoever creates them.
inline IPoolManager* manager = nullptr;

/// Null when the pool holds something else.
template <class T>
T* Get(IPool& pool)
{
    if (auto* typed = dynamic_cast<ITypedPool<T>*>(&pool))
        return typed->GetTyped();
    if (auto* several = dynamic_cast<ISubTypedPool*>(&pool))
        return dynamic_cast<T*>(several->GetSubType(typeid(T)));
    return dynamic_cast<T*>(pool.Get());
}

template <class T>
T* Get(IEnginePoolManager<T>& manager, const T& source)
{
    return manager.Get(source.ID());
}

}  // namespace Pooling
}  // namespace Tamsel
