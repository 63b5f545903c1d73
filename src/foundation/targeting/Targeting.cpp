/*
 * Picks a target for an entity, lets modifiers move it, points the entity's aim at it and tells
 * how far the entity has come. Update() is the way in: it searches when the behaviour wants it and
 * then reads the state. What passes between the steps is kept in the entity as its active target,
 * and the extra abilities of a behaviour are found by casting the behaviour itself.
 */
#include "foundation/targeting/Targeting.h"

#include <cmath>

#include "engine/base/Random.h"
#include "foundation/helpers/MathExtensions.h"
#include "foundation/references/InterfaceExtensions.h"

namespace Tamsel {

using engine::Vector2;

namespace {

bool IsThere(const ITarget* target)
{
    return !InterfaceExtensions::IsNull(target);
}

// Each modifier starts from the result of the one before, so their order in the list matters.
template <class T>
Vector2 Modified(Vector2 place, const std::vector<VectorMod>& modifiers, const T& comparer)
{
    for (const VectorMod& modifier : modifiers)
        place = IModExtensions::GetValue<Vector2>(modifier.get(), place, comparer);
    return place;
}

/// Somewhere, if there is no direction.
Vector2 Direction(Vector2 way)
{
    const Vector2 direction = way.Normalized();
    if (direction != Vector2())
        return direction;
    // A random angle still gives a length of 1, so callers can multiply by a distance without
    // landing on the spot they want to leave.
    const float angle = engine::Sparkle::RandomFloat(0, 360) * engine::kRadians;
    return {std::cos(angle), std::sin(angle)};
}

}  // namespace

bool ITarget::Equals(const ITarget* a, const ITarget* b)
{
    // Compares squares, so the places may differ by just under 0.00001.
    return IsThere(a) && IsThere(b) && (a->Position() - b->Position()).LengthSquared() < 1e-10f;
}

TargetingState IEntityTargetingBehaviour::Update(TargetingUpdate update, IEntity& entity)
{
    // Takes one moment at a time: both flags together count as neither and give Inactive.
    if (update != TargetingUpdate::OnStart && update != TargetingUpdate::OnUpdate)
        return TargetingState::Inactive;
    // UpdateOn() is a set of flags. With OnUpdate (2) alone, a call for OnStart (1) shares no bit
    // and skips the search, but still gets the state.
    if (unsigned(UpdateOn()) & unsigned(update))
        FindTarget(entity);
    return GetState(entity);
}

void IEntityTargetingBehaviour::FindTarget(IEntity& entity)
{
    // Modifiers run for a new target only; otherwise they would push the old one further at every
    // update.
    if (GetNewTarget(entity)) {
        if (const auto* modifier = dynamic_cast<const IEntityTargetingModifier*>(this))
            entity.SetActiveTarget(modifier->ModifyActiveTarget(entity));
        // Works on what the step above left as active target. A behaviour with both kinds is
        // compared with the entity only.
        if (const auto* modifier = dynamic_cast<const IEntityTargetingModifierBy<IEntity>*>(this))
            entity.SetActiveTarget(modifier->ModifyTarget(entity.ActiveTarget(), entity));
        else if (const auto* any = dynamic_cast<const IEntityTargetingModifierBy<ITarget>*>(this))
            entity.SetActiveTarget(any->ModifyTarget(entity.ActiveTarget(), entity));
    }
    // The aim is worked out even if the target stayed the same, as either side may have moved
    // since.
    const ITarget* target = entity.ActiveTarget();
    entity.SetAim(IsThere(target) ? (target->Position() - entity.Position()).Normalized() : Vector2());
}

TargetingState IEntityTargetingBehaviour::GetState(IEntity& entity)
{
    if (!IsThere(entity.ActiveTarget()))
        return TargetingState::Searching;
    const auto* reached = dynamic_cast<const IEntityTargetingBehaviourReached*>(this);
    return reached ? reached->ReachedTarget(entity) : TargetingState::Found;
}

TargetingState IEntityTargetingBehaviourReached::ReachedTarget(IEntity& entity) const
{
    const ITarget* target = entity.ActiveTarget();
    if (!target)
        return TargetingState::Searching;
    // A target exactly at ReachDistance() is still only Found: with 0.5, it takes 0.49 to be
    // Reached.
    if ((target->Position() - entity.Position()).Length() >= ReachDistance())
        return TargetingState::Found;
    // Reached is returned all the same, so the caller hears of the arrival although the target is
    // forgotten.
    if (ClearTarget())
        entity.SetActiveTarget(nullptr);
    return TargetingState::Reached;
}

// Moves the target itself, not a copy, so others who hold it see the new place. Null makes
// FindTarget() leave the entity without a target.
ITarget* IEntityTargetingModifier::ModifyActiveTarget(IEntity& entity) const
{
    ITarget* target = entity.ActiveTarget();
    if (!IsThere(target))
        return nullptr;
    // It moves when both lists are through: it may be the last target as well.
    Vector2 place = Modified<ITarget>(target->Position(), NewTargetModifiers, *target);
    if (const ITarget* last = entity.LastTarget(); IsThere(last))
        place = Modified<ITarget>(place, PreviousTargetModifiers, *last);
    target->SetPosition(place);
    return target;
}

template <class T>
ITarget* IEntityTargetingModifierBy<T>::ModifyTarget(ITarget* target, const T& comparer) const
{
    if (!IsThere(target))
        return nullptr;
    target->SetPosition(Modified<T>(target->Position(), Modifiers, comparer));
    return target;
}
// The body of the template is in this file, so another comparer type needs a line here to link.
template class IEntityTargetingModifierBy<ITarget>;
template class IEntityTargetingModifierBy<IEntity>;

// Moves along the line from the target through the current place. With the target at (10, 0), the
// place (11, 0) and the distance (2, 5), the length 1 becomes 2 and the result is (12, 0).
Vector2 Modifiers::KeepDistanceFromTarget::CompareValue(Vector2 current, const ITarget& comparer)
{
    const Vector2 way = current - comparer.Position();
    return comparer.Position() + Direction(way) * MathExtensions::ClampInRange(way.Length(), distance);
}

Vector2 Modifiers::KeepDistanceFromActiveTarget::CompareValue(Vector2 current, const IEntity& comparer)
{
    const float length = current.Length();
    const float allowed = MathExtensions::ClampInRange(length, distance);
    if (!crossAngle)
        return comparer.Position() + Direction(current) * allowed;
    // At most to the side, or from there right back.
    const float angle = std::clamp((length - allowed) * 40, -90.0f, 90.0f) * engine::kRadians;
    return {current.x * std::cos(angle) - current.y * std::sin(angle),
            current.x * std::sin(angle) + current.y * std::cos(angle)};
}

}  // namespace Tamsel
