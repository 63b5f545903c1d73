/*
 * Builds a library of component classes by making an example of each, and answers lookups by
 * keyword, class or predicate from it. InitialiseComponentLibrary joins the handed-over lists into
 * families in a fixed order, and Describe then fills in their data and examples. Keyword lookups
 * walk the families in that order, so it decides which one wins. All state sits in one static
 * Library; pointers into it hold until ClearComponentLibrary runs, which a new initialisation does
 * as well.
 */
#include "game/catalogue/ComponentRegistry.h"

#include <algorithm>
#include <array>
#include <deque>
#include <unordered_map>

#include "engine/base/Log.h"
#include "foundation/helpers/LowerCase.h"
#include "game/catalogue/ConstantsDogWash.h"
#include "game/catalogue/ConstantsTags.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/catalogue/Keywords.h"

namespace Scrumble::Constants {

using Tamsel::LowerCase;

namespace {

/// The order in which keywords are looked for.
constexpr std::array kFamilyOrder{"DogTag", "Trait", "NonDogEntity", "DogWashComponent", "Keyword", "DogKeyword"};

/// An example of a class, or a deck.
struct Example {
    Ref<IComponentID> component;           // of a scene component, which its object owns
    std::shared_ptr<IComponentID> object;  // anything else

    // Null once the object that owned a scene component has been destroyed.
    IComponentID* Get() const { return object ? object.get() : component.Get(); }
};

// `data` points into `classes`, and lookups hand out pointers into `data`, so neither may grow
// after Describe has run.
struct Family {
    ComponentFamily classes;
    std::vector<CardComponentData> data;
};

struct Library {
    std::deque<Family> families;
    std::deque<ComponentFamily> others;  // found by name only
    std::vector<Example> examples;
    std::vector<Ref<SceneObject>> holders;
    std::unordered_map<std::type_index, const CardComponentData*> dataByClass;

    // Which examples are of a class or interface, and their address as such: worked out when it is first asked for.
    std::unordered_map<std::type_index, std::vector<std::pair<std::size_t, void*>>> examplesByType;
};

Library& TheLibrary()
{
    static Library library;
    return library;
}

/// Makes an example of each class and writes down what it says of itself.
void Describe(Library& library, Family& family, SceneObject& parent)
{
    // Made only when the first scene component turns up, so a family of plain objects adds no
    // child to the parent.
    SceneObject* holder = nullptr;
    for (const ComponentClass& componentClass : family.classes.classes) {
        Example example;
        if (componentClass.attach) {
            if (!holder) {
                // On an object that is never active, no hook of theirs runs.
                holder = &parent.AddChild(family.classes.name);
                holder->SetActive(false);
                library.holders.push_back(holder);
            }
            // A cast across to another base: null for a component that isn't an IComponentID,
            // which is reported below.
            example.component = dynamic_cast<IComponentID*>(&componentClass.attach(*holder, false));
        } else {
            example.object = componentClass.make();
        }
        const IComponentID* component = example.Get();
        if (!component) {
            Log::Error("The component " + componentClass.name + " has no id and can't be found by a card");
            continue;
        }
        // Classes of rarity 0 get neither data nor an example, so no keyword finds them. FindClass
        // still does, as it reads the list of classes.
        const auto* rarity = dynamic_cast<const Tamsel::IRarityItem*>(component);
        if (rarity && rarity->Rarity() == 0)
            continue;

        family.data.push_back(CardComponentData::FromComponent(*component));
        family.data.back().family = family.classes.name;
        family.data.back().componentClass = &componentClass;
        library.examples.push_back(std::move(example));
    }
    // A loop of its own, because adding to `data` can move its elements and would leave earlier
    // pointers dangling. If a class is listed twice, emplace keeps the first entry.
    for (const CardComponentData& data : family.data)
        library.dataByClass.emplace(data.type, &data);
}

std::string WithoutBlanks(std::string_view keyword)
{
    std::string parsed(keyword);
    std::erase(parsed, ' ');
    return parsed;
}

/// The first of a family that the keyword names.
const CardComponentData* Match(const Family& family, std::string_view keyword, const std::string& parsed,
                               bool lowerCaseToo = false)
{
    // The class name is compared with the keyword without blanks, the id with the keyword as
    // written. `lowerCaseToo` lowers only the id: "good boy" then finds the id "Good Boy", but
    // "Good boy" doesn't.
    for (const CardComponentData& data : family.data)
        if (data.TypeName() == parsed || data.id == keyword || (lowerCaseToo && LowerCase(data.id) == keyword))
            return &data;
    return nullptr;
}

void Attach(SceneObject& object, const CardComponentData& data, bool beginEnabled)
{
    // Set by Describe, so `data` has to come from the library.
    const ComponentClass& componentClass = *data.componentClass;
    if (!componentClass.attach)
        return;  // a keyword that only explains itself
    // One component of a class is enough. One of a derived class counts as well, so its base isn't
    // added beside it.
    for (const auto& component : object.Components())
        if (componentClass.isInstance(*component))
            return;
    componentClass.attach(object, beginEnabled);
}

}  // namespace

void InitialiseComponentLibrary(SceneObject& parent, std::vector<ComponentFamily> families)
{
    // Clears first, so examples handed to AddComponentToLibrary before this call are lost and have
    // to be added after it.
    ClearComponentLibrary();
    Library& library = TheLibrary();
    families.push_back(KeywordFamily());
    for (const char* name : kFamilyOrder) {
        for (ComponentFamily& family : families) {
            if (family.name != name)
                continue;
            // Lists of one name are all taken in the same pass, so looking at the last family is
            // enough. Trait {A}, DogTag {B}, Trait {C} become DogTag {B}, Trait {A, C}.
            if (library.families.empty() || library.families.back().classes.name != name) {
                library.families.push_back({std::move(family), {}});
            } else {
                std::vector<ComponentClass>& classes = library.families.back().classes.classes;
                classes.insert(classes.end(), family.classes.begin(), family.classes.end());
            }
            // An empty name marks the list as taken, so that the loop below doesn't put it among
            // the others. It is cleared explicitly because a moved-from string has no guaranteed
            // value.
            family.name.clear();
        }
    }
    for (ComponentFamily& family : families)
        if (!family.name.empty())
            library.others.push_back(std::move(family));
    // Only after all lists are joined: Describe stores pointers to the classes, and a later insert
    // could move them.
    for (Family& family : library.families)
        Describe(library, family, parent);
}

void ClearComponentLibrary()
{
    // A holder may have gone with its parent already; its Ref is then null and is skipped.
    for (const Ref<SceneObject>& holder : TheLibrary().holders)
        if (holder)
            holder->DestroyNow();
    TheLibrary() = Library();
}

bool AddComponentToLibrary(std::shared_ptr<IComponentID> component)
{
    if (!component)
        return false;
    const auto* rarity = dynamic_cast<const Tamsel::IRarityItem*>(component.get());
    if (rarity && rarity->Rarity() == 0)
        return false;
    // Only the examples grow, so lookups by type can find it but keywords can't.
    TheLibrary().examples.push_back({nullptr, std::move(component)});
    // The cached lists were worked out without the new example and are built again when next asked
    // for.
    TheLibrary().examplesByType.clear();
    return true;
}

const ComponentClass* FindClass(std::string_view family, std::string_view name)
{
    const auto find = [&](const ComponentFamily& list) -> const ComponentClass* {
        if (list.name != family)
            return nullptr;
        const auto found = std::find_if(list.classes.begin(), list.classes.end(),
                                        [&](const ComponentClass& c) { return c.name == name; });
        return found == list.classes.end() ? nullptr : &*found;
    };
    // A list without the name doesn't end the search, since further lists of the same family may
    // stand among the others.
    for (const Family& list : TheLibrary().families)
        if (const ComponentClass* found = find(list.classes))
            return found;
    for (const ComponentFamily& list : TheLibrary().others)
        if (const ComponentClass* found = find(list))
            return found;
    return nullptr;
}

void AddComponent(SceneObject& object, std::string_view keyword, bool beginEnabled)
{
    if (keyword.empty())
        return;
    const std::string parsed = WithoutBlanks(keyword);
    // There is no stop at the first hit: a keyword that names something in two families attaches
    // both.
    for (const Family& family : TheLibrary().families)
        if (const CardComponentData* data = Match(family, keyword, parsed))
            Attach(object, *data, beginEnabled);
}

void AddComponents(SceneObject& object, const std::vector<std::string>& keywords, bool beginEnabled)
{
    // upper_bound places a component behind those of equal priority, so keywords keep their order
    // there: priorities 2, 1, 2 for a, b, c give b, a, c.
    const auto isEarlier = [](const auto* a, const auto* b) { return a->priority < b->priority; };
    std::vector<const CardComponentData*> found;
    for (const std::string& keyword : keywords) {
        if (keyword.empty())
            continue;
        const std::string parsed = WithoutBlanks(keyword);
        for (const Family& family : TheLibrary().families)
            if (const CardComponentData* data = Match(family, keyword, parsed, true))
                found.insert(std::upper_bound(found.begin(), found.end(), data, isEarlier), data);
    }
    // Attached only when all are sorted. A keyword given twice is in the list twice, and Attach
    // skips the second.
    for (const CardComponentData* data : found)
        Attach(object, *data, beginEnabled);
}

const CardComponentData* GetComponent(std::string_view keyword)
{
    if (keyword.empty())
        return nullptr;
    const std::string parsed = WithoutBlanks(keyword);
    // Stops at the first family that matches, so a DogTag wins over a Trait of the same name.
    for (const Family& family : TheLibrary().families)
        if (const CardComponentData* data = Match(family, keyword, parsed))
            return data;
    return nullptr;
}

const CardComponentData* FindComponentData(const DataPredicate& match)
{
    for (const Family& family : TheLibrary().families)
        for (const CardComponentData& data : family.data)
            if (match(data))
                return &data;
    return nullptr;
}

const CardComponentData* FindComponentData(std::type_index family, const DataPredicate& match)
{
    for (const CardComponentData& data : GetComponentsOfType(family))
        if (match(data))
            return &data;
    return nullptr;
}

const CardComponentData* TryGetComponentData(std::type_index exactClass)
{
    // Goes by the exact class; a base class or an unlisted derived one finds nothing.
    const auto found = TheLibrary().dataByClass.find(exactClass);
    return found == TheLibrary().dataByClass.end() ? nullptr : found->second;
}

const std::vector<CardComponentData>& GetComponentsOfType(std::type_index family)
{
    // Static, so that there is something to refer to for an unknown family.
    static const std::vector<CardComponentData> none;
    for (const Family& candidate : TheLibrary().families)
        if (candidate.classes.base == family)
            return candidate.data;
    return none;
}

std::vector<const ComponentFamily*> ComponentFamilies()
{
    std::vector<const ComponentFamily*> families;
    for (const Family& family : TheLibrary().families)
        families.push_back(&family.classes);
    return families;
}

std::vector<void*> detail::Examples(std::type_index type, Cast cast)
{
    Library& library = TheLibrary();
    // The entry is made even if no example fits, so an empty answer is remembered too.
    const auto [entry, isNew] = library.examplesByType.try_emplace(type);
    if (isNew)
        for (std::size_t i = 0; i < library.examples.size(); ++i)
            if (IComponentID* example = library.examples[i].Get())
                if (void* found = cast(*example))
                    entry->second.emplace_back(i, found);

    std::vector<void*> found;
    found.reserve(entry->second.size());
    // Asked again on each call, because the stored address is of no use once its component has
    // been destroyed.
    for (const auto& [index, address] : entry->second)
        if (library.examples[index].Get())  // gone with its world, at the end of the program
            found.push_back(address);
    return found;
}

bool detail::SameWithoutCase(std::string_view a, std::string_view b)
{
    // Comparing the lengths first spares the lowered copies when they differ.
    return a.size() == b.size() && LowerCase(std::string(a)) == LowerCase(std::string(b));
}

const TooltipItem* GetTooltip(std::string_view keyword)
{
    // If a keyword has several tooltips, that of the dog wash comes before that of a trait, and a
    // tag's comes last.
    if (const TooltipItem* action = DogWash::GetTooltip(keyword))
        return action;
    if (const TooltipItem* trait = Traits::GetTooltip(keyword))
        return trait;
    return Tags::GetTooltip(keyword);
}

}  // namespace Scrumble::Constants
