#pragma once

#include <string>

#include "engine/base/TypeName.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/World.h"
#include "game/Engine.h"

namespace Scrumble {

/// Base of a component of which there is one, made when it is first asked for:
/// `class Whistle : public ComponentSingleton<Whistle>`.
template <class T>
class ComponentSingleton : public Component {
public:
    static bool Exists() { return bool(instance_); }
    static T& Instance()
    {
        if (!instance_)
            instance_ = World::Current().Find<T>();
        return instance_ ? *instance_ : CreateNewSingleton();
    }
    static void DestroySingleton()
    {
        if (instance_)
            instance_->Object().DestroyNow();
        instance_ = nullptr;
    }

    virtual std::string GetObjectName() const { return engine::TypeName(typeid(T)); }

protected:
    /// A second one takes its whole object with it.
    void OnCreate() override
    {
        if (instance_ && instance_.Get() != this)
            Object().DestroyNow();
        else
            instance_ = static_cast<T*>(this);
    }

private:
    static T& CreateNewSingleton()
    {
        SceneObject& object = World::Current().LastingScene().Create({});
        T& component = object.Add<T>();
        object.SetName(component.GetObjectName());
        return component;
    }

    static inline Ref<T> instance_;
};

}  // namespace Scrumble
