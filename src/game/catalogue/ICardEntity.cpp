/*
 * Answers the questions that the rules of the game ask of a card, whichever form it has. Size and
 * type go first through two lists of rules that the whole program shares, and fall back on the
 * entity itself when no rule speaks. A trait given as a class is looked up in the component
 * registry, then sought among the components of a live object or, for a bare record, by its
 * keyword. The free functions take null as well and answer false or do nothing.
 */
#include "game/catalogue/ICardEntity.h"

#include <algorithm>
#include <utility>

#include "engine/objects/World.h"
#include "game/cards/Card.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/yard/Dog.h"
#include "game/yard/YardEntity.h"
#include "game/yard/items/Trainer.h"

namespace Scrumble {

namespace {

// Rules in the order in which they were registered, each with the id that takes it off again.
template <class Rule>
struct RuleList {
    std::vector<std::pair<int, Rule>> rules;
    // Clearing the rules does not set this back, so an id kept from before a clear cannot take off
    // a rule that was added after it.
    int lastId = 0;

    int Add(Rule rule)
    {
        rules.emplace_back(++lastId, std::move(rule));
        return lastId;
    }
    void Remove(int id)
    {
        // An id that is unknown, or already gone through a clear, removes nothing.
        std::erase_if(rules, [&](const auto& entry) { return entry.first == id; });
    }
};

RuleList<ICardEntity::SizeRules::Rule>& SizeMappingRules()
{
    // Made at the first call, so that a rule registered while other statics are still being set up
    // finds a finished list.
    static RuleList<ICardEntity::SizeRules::Rule> list;
    return list;
}

RuleList<ICardEntity::TypeRules::Rule>& TypeMappingRules()
{
    static RuleList<ICardEntity::TypeRules::Rule> list;
    return list;
}

/// What is registered of a class, if it is one of a trait.
const CardComponentData* TraitOf(std::type_index type)
{
    const CardComponentData* data = Constants::TryGetComponentData(type);
    return data && data->family == "Trait" ? data : nullptr;
}

bool Carries(const SceneObject& object, const ComponentClass& componentClass)
{
    const auto& components = object.Components();
    return std::any_of(components.begin(), components.end(),
                       [&](const auto& component) { return componentClass.isInstance(*component); });
}

// Goes by index and reads the size anew each round: a hook that adds components could leave the
// iterators of a range loop dangling.
void SwitchAll(SceneObject& object, bool (*isInstance)(const Component&), bool enabled)
{
    for (std::size_t i = 0; i < object.Components().size(); ++i)  // a hook may add some
        if (Component& component = *object.Components()[i]; isInstance(component))
            component.SetEnabled(enabled);
}

}  // namespace

// -- rules

int ICardEntity::SizeRules::RegisterRule(Rule rule)
{
    return SizeMappingRules().Add(std::move(rule));
}

void ICardEntity::SizeRules::UnregisterRule(int id)
{
    SizeMappingRules().Remove(id);
}

void ICardEntity::SizeRules::ClearRules()
{
    SizeMappingRules().rules.clear();
}

int ICardEntity::SizeRules::GetSize(const ICardEntity& entity)
{
    // If the first rule gives no answer, the second 3 and the third 1, the size is 3. A rule must
    // not add or remove rules while it is asked, since the loop walks the list itself. One that
    // needs the entity's own size should ask SizeInternal, because Size would lead back here.
    for (const auto& [id, rule] : SizeMappingRules().rules)
        if (const std::optional<int> size = rule(entity))
            return *size;
    return entity.SizeInternal();
}

int ICardEntity::TypeRules::RegisterRule(Rule rule)
{
    return TypeMappingRules().Add(std::move(rule));
}

void ICardEntity::TypeRules::UnregisterRule(int id)
{
    TypeMappingRules().Remove(id);
}

void ICardEntity::TypeRules::ClearRules()
{
    TypeMappingRules().rules.clear();
}

bool ICardEntity::TypeRules::IsType(const ICardEntity& entity, std::type_index type)
{
    // Rules can only widen the answer: a false passes the question on and never denies the entity
    // its own class.
    for (const auto& [id, rule] : TypeMappingRules().rules)
        if (rule(entity, type))
            return true;
    return type == typeid(entity);
}

// -- the entity itself

int ICardEntity::EntityID() const
{
    // Needs a record, unlike HasTrait, which takes a missing one as a no.
    return EntityData()->IDName();
}

int ICardEntity::Size() const
{
    return SizeRules::GetSize(*this);
}

bool ICardEntity::HasTrait(std::string_view keyword) const
{
    const CardDataPtr data = EntityData();
    return data && data->HasTrait(keyword);
}

bool ICardEntity::HasTrait(std::type_index trait) const
{
    const CardComponentData* data = TraitOf(trait);
    if (!data)
        return false;
    // For a live entity the components alone decide; the keywords of its record are not consulted.
    if (const SceneObject* object = SceneObjectOf(this))
        return Carries(*object, *data->componentClass);
    return HasTrait(data->id);
}

int ICardEntity::FindCardEntityAnywhere(std::vector<Ref<ICardEntity>>& results, const Predicate& predicate)
{
    results.clear();
    // Skips null entries, and tests the predicate first because calling an empty std::function
    // throws.
    const auto add = [&](ICardEntity* entity) {
        if (entity && (!predicate || predicate(*entity)))
            results.emplace_back(entity);
    };
    for (HorizontalCardHolder* row : World::Current().FindAll<HorizontalCardHolder>()) {
        for (const Ref<Card>& card : row->Hand())
            add(card.Get());
        for (const CardDataPtr& card : row->DrawPile)
            add(card.get());
        if (const auto* hand = dynamic_cast<PlayerCardsHand*>(row))
            for (const CardDataPtr& card : hand->DiscardPile)
                add(card.get());
    }
    for (const Ref<YardEntity>& body : YardEntity::ActiveEntities())
        add(body.Get());
    return int(results.size());
}

// -- questions to an entity that may be null

bool IsDog(const ICardEntity* entity)
{
    return IsType<Dog>(entity);
}

bool IsTrainer(const ICardEntity* entity)
{
    return IsType<Trainer>(entity);
}

bool IsSameType(const ICardEntity* entity, const ICardEntity* other)
{
    // Not symmetric: a rule may let the first count as the class of the second without the reverse
    // being true.
    return entity && other && entity->IsType(typeid(*other));
}

bool HasTrait(const ICardEntity* entity, std::string_view keyword)
{
    return entity && entity->HasTrait(keyword);
}

bool HasTrait(const ICardEntity* entity, std::type_index trait)
{
    // Takes any registered class, whereas the method accepts only those of the Trait family.
    const CardComponentData* data = entity ? Constants::TryGetComponentData(trait) : nullptr;
    if (!data)
        return false;
    if (const SceneObject* object = SceneObjectOf(entity))
        return Carries(*object, *data->componentClass);
    return entity->HasTrait(data->id);
}

SceneObject* SceneObjectOf(const ICardEntity* entity)
{
    // A cast across to a sibling base: it succeeds only if the whole object is also a Component,
    // and gives null for null.
    const auto* component = dynamic_cast<const Component*>(entity);
    return component ? &component->Object() : nullptr;
}

void EnableCardComponents(ICardEntity* entity, std::type_index type, bool enabled)
{
    SceneObject* object = SceneObjectOf(entity);
    if (!object)
        return;
    // The type may be a registered class or the base of a whole family, so both are tried.
    if (const CardComponentData* data = Constants::TryGetComponentData(type))
        SwitchAll(*object, data->componentClass->isInstance, enabled);
    for (const ComponentFamily* family : Constants::ComponentFamilies())
        if (family->base == type)
            SwitchAll(*object, family->isInstance, enabled);
}

void EnableAllCardComponents(ICardEntity* entity, bool enabled)
{
    SceneObject* object = SceneObjectOf(entity);
    if (!object)
        return;
    for (const ComponentFamily* family : Constants::ComponentFamilies())
        SwitchAll(*object, family->isInstance, enabled);
}

}  // namespace Scrumble
