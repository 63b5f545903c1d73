#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string_view>
#include <typeindex>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "game/Engine.h"

namespace Scrumble {

class CardData;
class IEntityHolder;
using CardDataPtr = std::shared_ptr<CardData>;

/// A card in any of its forms: the bare record (`CardData`), the card on the screen (`Card`), the body in the yard
/// (`YardEntity`). The rules of the game ask all three the same questions.
///
/// Classes are named by their type: `entity.IsType(typeid(Dog))`, or `IsType<Dog>(entity)`.
class ICardEntity {
public:
    virtual ~ICardEntity() = default;

    virtual int EntityID() const;
    virtual CardDataPtr EntityData() const = 0;
    /// As the size rules have it.
    virtual int Size() const;
    /// Before any rule; -1 for what is no dog.
    virtual int SizeInternal() const = 0;
    /// The row that contains it, or null.
    virtual IEntityHolder* Holder() const = 0;
    virtual bool HasTrait(std::string_view keyword) const;
    /// Only for classes of traits. Live entities are asked for the component, also of a subclass, records for the
    /// keyword.
    virtual bool HasTrait(std::type_index trait) const;
    virtual bool IsType(std::type_index type) const = 0;
    virtual void AddTrait(std::type_index trait) = 0;
    template <class T>
    void AddTrait()
    {
        AddTrait(typeid(T));
    }

    /// What makes entities count as larger or smaller than they are. Rules last until the match ends, at the longest.
    class SizeRules {
    public:
        using Rule = std::function<std::optional<int>(const ICardEntity&)>;
        /// The first rule that answers decides. Keep what this returns: it takes the rule off again.
        static int RegisterRule(Rule rule);
        static void UnregisterRule(int id);
        static void ClearRules();
        static int GetSize(const ICardEntity& entity);
    };

    /// What makes entities count as something else than they are.
    class TypeRules {
    public:
        using Rule = std::function<bool(const ICardEntity&, std::type_index)>;
        static int RegisterRule(Rule rule);
        static void UnregisterRule(int id);
        static void ClearRules();
        /// Whether a rule says so, or it is exactly of this class; a subclass does not count.
        static bool IsType(const ICardEntity& entity, std::type_index type);
    };

    using Predicate = std::function<bool(const ICardEntity&)>;
    /// Every card and dog there is: hands, draw piles, the player's discard pile, the yard. Empties `results` first and
    /// answers how many there are.
    static int FindCardEntityAnywhere(std::vector<Ref<ICardEntity>>& results, const Predicate& predicate = {});
};

// Questions to an entity that may be null.

bool IsDog(const ICardEntity* entity);
bool IsTrainer(const ICardEntity* entity);
/// Whether the first counts as the class of the second: ask it of the other dog.
bool IsSameType(const ICardEntity* entity, const ICardEntity* other);
bool HasTrait(const ICardEntity* entity, std::string_view keyword);
bool HasTrait(const ICardEntity* entity, std::type_index trait);
/// The object of a live card or body; null for a bare record.
SceneObject* SceneObjectOf(const ICardEntity* entity);
/// Switches all of its components of a class, and of its subclasses, on or off.
void EnableCardComponents(ICardEntity* entity, std::type_index type, bool enabled);
/// Switches everything that the card carries on or off.
void EnableAllCardComponents(ICardEntity* entity, bool enabled);

template <class T>
bool IsType(const ICardEntity* entity)
{
    return entity && entity->IsType(typeid(T));
}

template <class T>
bool HasTrait(const ICardEntity* entity)
{
    if (const SceneObject* object = SceneObjectOf(entity))
        return object->Get<T>() != nullptr;
    return HasTrait(entity, typeid(T));
}

/// The component that a live card or body carries, or null.
template <class T>
T* GetCardComponent(const ICardEntity* entity)
{
    SceneObject* object = SceneObjectOf(entity);
    return object ? object->Get<T>() : nullptr;
}

template <class T>
void EnableCardComponents(ICardEntity* entity, bool enabled)
{
    if (SceneObject* object = SceneObjectOf(entity))
        for (T* component : object->GetAll<T>())
            component->SetEnabled(enabled);
}

}  // namespace Scrumble
