#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "game/Engine.h"
#include "game/catalogue/CardComponentData.h"
#include "game/catalogue/ComponentFamily.h"

namespace Scrumble {

class TooltipItem;

/// The registry turns the keywords of a card into what the card can do. It knows every class that a card can carry, and
/// keeps one silent example of each to be asked for its texts, colours and rarity.
///
/// A keyword is the id of a class ("Extra Good") or its name ("ExtraGood"). Where several classes fit, the first
/// counts, in this order of families: DogTag, Trait, NonDogEntity, DogWashComponent, Keyword, DogKeyword.
namespace Constants {

/// Builds it anew. The examples are put below `parent`, which has to live as long as the registry is used. The keyword
/// tooltips needn't be handed over. Families that no card can carry, such as the rules of decks, can only be found with
/// `FindClass`.
void InitialiseComponentLibrary(SceneObject& parent, std::vector<ComponentFamily> families);
void ClearComponentLibrary();
/// Adds what has no class of its own to be registered: decks and groups of unlocks. False for a rarity of 0.
bool AddComponentToLibrary(std::shared_ptr<IComponentID> component);

/// A class of this family by its name, or null.
const ComponentClass* FindClass(std::string_view family, std::string_view name);

// -- giving components to an object. What it has already, also as a subclass, stays as it is.

void AddComponent(SceneObject& object, std::string_view keyword, bool beginEnabled = true);
/// In the order of their priority, lowest first; here ids in lower case are understood too.
void AddComponents(SceneObject& object, const std::vector<std::string>& keywords, bool beginEnabled = true);

// -- descriptions. All answer null, or an empty list, when there is nothing that fits.

using DataPredicate = std::function<bool(const CardComponentData&)>;

const CardComponentData* GetComponent(std::string_view keyword);
const CardComponentData* FindComponentData(const DataPredicate& match);
const CardComponentData* FindComponentData(std::type_index family, const DataPredicate& match);
const CardComponentData* TryGetComponentData(std::type_index exactClass);
/// All of a family, in order.
const std::vector<CardComponentData>& GetComponentsOfType(std::type_index family);
/// In order.
std::vector<const ComponentFamily*> ComponentFamilies();

template <class Family>
const CardComponentData* FindComponentData(const DataPredicate& match)
{
    return FindComponentData(typeid(Family), match);
}
template <class T>
const CardComponentData* TryGetComponentData()
{
    return TryGetComponentData(typeid(T));
}
template <class Family>
const std::vector<CardComponentData>& GetComponentsOfType()
{
    return GetComponentsOfType(typeid(Family));
}

// -- examples, by class or interface: `FindOfType<IUnlockable>("daycare")`

namespace detail {
using Cast = void* (*)(IComponentID&);
std::vector<void*> Examples(std::type_index type, Cast cast);
bool SameWithoutCase(std::string_view a, std::string_view b);
}  // namespace detail

template <class T>
std::vector<T*> GetAllOfType()
{
    std::vector<T*> found;
    for (void* example : detail::Examples(typeid(T), [](IComponentID& c) -> void* { return dynamic_cast<T*>(&c); }))
        found.push_back(static_cast<T*>(example));
    return found;
}
template <class T, class Predicate>
    requires std::predicate<Predicate, T&>
std::vector<T*> FindAllOfType(const Predicate& match)
{
    std::vector<T*> found = GetAllOfType<T>();
    std::erase_if(found, [&](T* example) { return !match(*example); });
    return found;
}
template <class T, class Predicate>
    requires std::predicate<Predicate, T&>
T* FindOfType(const Predicate& match)
{
    for (T* example : GetAllOfType<T>())
        if (match(*example))
            return example;
    return nullptr;
}
/// Capitals don't matter.
template <class T>
T* FindOfType(std::string_view id)
{
    return FindOfType<T>([&](T& example) { return detail::SameWithoutCase(example.ID(), id); });
}
/// Capitals matter.
template <class T>
T* GetComponentOfType(std::string_view id)
{
    return FindOfType<T>([&](T& example) { return example.ID() == id; });
}

/// The explanation of a keyword on a card: a dog-wash action, a trait or a Dog Tag; null for anything else.
const TooltipItem* GetTooltip(std::string_view keyword);

}  // namespace Constants
}  // namespace Scrumble
