#pragma once

#include <memory>
#include <string>
#include <type_traits>
#include <typeindex>
#include <vector>

#include "engine/base/TypeName.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "game/Engine.h"
#include "game/catalogue/IComponentID.h"

namespace Scrumble {

/// A class that can be found by its name.
struct ComponentClass {
    std::string name;  ///< without namespaces and enclosing classes, as keywords have it
    std::type_index type;
    /// Puts a new one on an object, switched on or off. Null for classes that are no scene components.
    Component& (*attach)(SceneObject& object, bool enabled) = nullptr;
    /// Makes one of those.
    std::shared_ptr<IComponentID> (*make)() = nullptr;
    /// Whether the component is of this class or of one derived from it.
    bool (*isInstance)(const Component& component) = nullptr;

    template <class T>
    static ComponentClass Of()
    {
        ComponentClass result{engine::TypeName(typeid(T)), typeid(T)};
        result.isInstance = [](const Component& component) { return dynamic_cast<const T*>(&component) != nullptr; };
        if constexpr (std::is_base_of_v<Component, T>)
            result.attach = [](SceneObject& object, bool enabled) -> Component& {
                return enabled ? object.Add<T>() : object.AddDisabled<T>();
            };
        else
            result.make = []() -> std::shared_ptr<IComponentID> { return std::make_shared<T>(); };
        return result;
    }
};

/// The classes of one kind of card component. Each family keeps its list in one file, so that the catalogue needs to
/// know none of them:
///
///     ComponentFamily TraitFamily()
///     {
///         return ComponentFamily::Of<Trait, Barky, Cool, Crated>();
///     }
///
/// or, where the classes stand in sources of their own, each with a function that answers
/// `ComponentClass::Of<Daycare>()`:
///
///     return ComponentFamily::Of<DogTag>({Daycare_Class(), Excavator_Class()});
///
/// The order of the classes decides which one a keyword finds first, and what a random pick gives. A family can come in
/// several lists; they are joined in the order in which they are handed over.
struct ComponentFamily {
    std::string name;  ///< of the base class
    std::type_index base;
    std::vector<ComponentClass> classes;
    bool (*isInstance)(const Component& component) = nullptr;

    template <class Base>
    static ComponentFamily Of(std::vector<ComponentClass> classes)
    {
        return {engine::TypeName(typeid(Base)), typeid(Base), std::move(classes),
                [](const Component& component) { return dynamic_cast<const Base*>(&component) != nullptr; }};
    }
    template <class Base, class First, class... Classes>
    static ComponentFamily Of()
    {
        static_assert(std::is_base_of_v<Base, First> && (std::is_base_of_v<Base, Classes> && ...));
        return Of<Base>({ComponentClass::Of<First>(), ComponentClass::Of<Classes>()...});
    }
};

}  // namespace Scrumble

/// Stands below a class that has a source of its own, so that the registry can make it.
#define DEFINE_CLASS(Class)                 \
    ComponentClass Class##_Class()          \
    {                                       \
        return ComponentClass::Of<Class>(); \
    }
