#pragma once

#include <algorithm>
#include <optional>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"
#include "foundation/Contracts.h"

namespace engine {
class CanvasGroup;
}

namespace Tamsel {

/// Look-ups of components. Where an `IRef<T>` stands in for a T, its value is found too.
class ObjectExtensions {
public:
    /// Shows a group and lets it be used, or neither. Without a choice it changes over.
    static void EnableGroup(engine::CanvasGroup& group, std::optional<bool> active = {});
    /// For a group that comes between the finger and what the player was just touching: it takes no touches before he
    /// has seen it.
    static engine::Task<void> LetPlayerLook(engine::Ref<engine::CanvasGroup> group);

    /// The first T on each direct child; with `nested`, every T on the object and below it.
    template <class T>
    static std::vector<T*> GetChildComponents(const engine::SceneObject& parent, bool nested = false)
    {
        if (nested)
            return parent.GetAllInChildren<T>();
        std::vector<T*> found;
        for (int i = 0; i < parent.ChildCount(); ++i)
            if (T* component = parent.Child(i).Get<T>())
                found.push_back(component);
        return found;
    }

    /// Fills an empty reference from the object; answers whether it refers to something now.
    template <class T>
    static bool GetComponentIfNull(const engine::SceneObject& object, engine::Ref<T>& component)
    {
        if (!component)
            component = object.Get<T>();
        return bool(component);
    }

    /// The first T on the object or below it, or else what stands in for one; null when there is neither.
    template <class T>
    static T* GetComponentRef(const engine::SceneObject& object)
    {
        if (T* component = object.GetInChildren<T>())
            return component;
        const IRef<T>* reference = object.GetInChildren<IRef<T>>();
        return reference ? reference->Value() : nullptr;
    }
    template <class T>
    static std::vector<T*> GetComponentRefs(const engine::SceneObject& object)
    {
        std::vector<T*> found = object.GetAllInChildren<T>();
        for (const IRef<T>* reference : object.GetAllInChildren<IRef<T>>())
            if (T* value = reference->Value(); value && std::find(found.begin(), found.end(), value) == found.end())
                found.push_back(value);
        return found;
    }

    /// The object itself when it is a T, or the first T on a scene object; null when there is neither.
    template <class T>
    static T* GetAs(engine::Tracked* object)
    {
        if (T* itself = dynamic_cast<T*>(object))
            return itself;
        const auto* scene = dynamic_cast<engine::SceneObject*>(object);
        return scene ? scene->Get<T>() : nullptr;
    }
};

}  // namespace Tamsel
