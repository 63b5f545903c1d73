#pragma once

#include <memory>
#include <vector>

#include "engine/base/Math.h"
#include "foundation/ISerializableInterface.h"
#include "foundation/modifiers/VectorMods.h"

namespace Tamsel {

enum class TargetingState { Inactive, Searching, Found, Reached };
enum class TargetingUpdate : unsigned { None = 0, OnStart = 1, OnUpdate = 2 };

/// Anything with a place.
class ITarget {
public:
    virtual ~ITarget() = default;
    virtual engine::Vector2 Position() const = 0;
    virtual void SetPosition(engine::Vector2 position) = 0;
    virtual std::unique_ptr<ITarget> Clone() const = 0;

    /// In the same place. Nobody equals one that is gone.
    static bool Equals(const ITarget* a, const ITarget* b);
};

/// Stands for another target, in a place of its own.
struct TargetPoint final : ITarget {
    ITarget* Original = nullptr;
    engine::Vector2 position;

    engine::Vector2 Position() const override { return position; }
    void SetPosition(engine::Vector2 to) override { position = to; }
    std::unique_ptr<ITarget> Clone() const override { return std::make_unique<TargetPoint>(*this); }
};

/// Steers towards targets.
class IEntity : public ITarget {
public:
    using ArgumentBase = ITarget;  ///< modifiers for any target serve it, too

    virtual ITarget* ActiveTarget() const = 0;
    virtual void SetActiveTarget(ITarget* target) = 0;
    virtual ITarget* LastTarget() const = 0;
    virtual engine::Vector2 Aim() const = 0;
    virtual void SetAim(engine::Vector2 aim) = 0;
};

class ITargetingBehaviour : public ISerializableInterface {
public:
    virtual ITarget* GetTarget(engine::Vector2 initial) = 0;
};

/// Decides when an entity looks for a new target, and tells how far it has come:
///
///     state = behaviour.Update(TargetingUpdate::OnUpdate, entity);
class IEntityTargetingBehaviour : public ISerializableInterface {
public:
    virtual TargetingUpdate UpdateOn() const = 0;
    /// Gives the entity another active target; false if it stays with the old one.
    virtual bool GetNewTarget(IEntity& entity) = 0;

    TargetingState Update(TargetingUpdate update, IEntity& entity);

private:
    void FindTarget(IEntity& entity);
    TargetingState GetState(IEntity& entity);
};

/// Tells when the entity has arrived.
class IEntityTargetingBehaviourReached : public virtual IEntityTargetingBehaviour {
public:
    virtual float ReachDistance() const { return 0.5f; }
    virtual bool ClearTarget() const = 0;  ///< forgets a target that was reached

    TargetingState ReachedTarget(IEntity& entity) const;
};

/// Moves new targets, compared with themselves and with the one before.
class IEntityTargetingModifier : public virtual IEntityTargetingBehaviour {
public:
    std::vector<VectorMod> NewTargetModifiers, PreviousTargetModifiers;

    ITarget* ModifyActiveTarget(IEntity& entity) const;
};

/// Moves new targets, compared with something else.
template <class T>
class IEntityTargetingModifierBy : public virtual IEntityTargetingBehaviour {
public:
    std::vector<VectorMod> Modifiers;

    ITarget* ModifyTarget(ITarget* target, const T& comparer) const;
};

namespace Modifiers {

/// No nearer to a target than x, and no farther than y.
struct KeepDistanceFromTarget final : Vector2ValueMods::ISimpleComparison<ITarget> {
    engine::Vector2 distance;

    engine::Vector2 CompareValue(engine::Vector2 current, const ITarget& comparer) override;
    void Describe(engine::Fields& f) override { f("distance", distance); }
};

/// The same for a way from an entity; or, instead, turns aside the more, the longer it is.
struct KeepDistanceFromActiveTarget final : Vector2ValueMods::ISimpleComparison<IEntity> {
    engine::Vector2 distance;
    bool crossAngle = false;

    engine::Vector2 CompareValue(engine::Vector2 current, const IEntity& comparer) override;
    void Describe(engine::Fields& f) override { f("distance", distance)("crossAngle", crossAngle); }
};

}  // namespace Modifiers

}  // namespace Tamsel
