#pragma once

#include <memory>
#include <vector>

#include "engine/base/Curve.h"
#include "engine/objects/Component.h"
#include "foundation/Contracts.h"
#include "foundation/modifiers/FloatMods.h"
#include "foundation/modifiers/LogicOperators.h"
#include "foundation/references/RefValue.h"
#include "look/effects/Effects.h"

namespace Tamsel {

/// Places or shows something according to a progress, usually from 0 to 1.
class IPath : public IUpdater<float>, public virtual ISerializableInterface {};

/// Moves an object smoothly along a line through others.
struct TransformPath final : IPath {
    engine::Ref<engine::SceneObject> target;
    std::vector<engine::Ref<engine::SceneObject>> points;
    float smoothingTime = 3;  ///< seconds
    engine::Vector3 velocity;

    void OnUpdate(float value) override;
};

struct CompareValue {
    LogicalOperatorType SetActiveOnValue = LogicalOperatorType::GreaterThan;
    float value = 0;

    bool IsValid(float otherValue) const
    {
        return LogicOperatorExtensions::Compare(SetActiveOnValue, otherValue, value);
    }
};

/// Shows an object while a value passes a comparison. A shared switch decides by itself, and a shared object also lends
/// its place.
struct SceneObjectActivePath final : IPath, IUpdater<RefValue<float>> {
    engine::Ref<engine::SceneObject> target;
    CompareValue compareValue;

    void OnUpdate(float value) override;
    void OnUpdate(RefValue<float> data) override;
};

struct SplinePath final : IPath {
    engine::Ref<engine::SceneObject> transform;
    std::shared_ptr<const engine::Spline> spline;

    void OnUpdate(float t) override;
};

class SplinePathGroup final : public engine::Component, public IPath {
public:
    float currentValue = 0;
    std::vector<SplinePath> paths;

    void OnUpdate(float value) override;
};

/// Follows a value, which others set.
class MoveAlongPath final : public engine::Component, public ValueArgs::IArgs {
public:
    SerInt<IPath> path = std::make_shared<TransformPath>();
    RefValue<float> CurrentValue;

private:
    void OnFrame(float seconds) override;
};

/// Follows a value that moves on by itself.
class MoveAlongSpline final : public engine::Component, public IEffectInstance, public ValueArgs::IArgs {
public:
    float CurrentValue = 0;
    std::vector<SerInt<IPath>> splines;
    FloatMod ValueUpdater;

    IEffectInstanceContainer* Container() const override { return container_; }
    void SetContainer(IEffectInstanceContainer* container) override { container_ = container; }
    void UpdateEffectInstance() override {}
    bool QueueForDispose() const override { return false; }
    void Dispose() override {}

private:
    void OnFrame(float seconds) override;

    IEffectInstanceContainer* container_ = nullptr;
};

/// Passes a value on to a path in every frame, and at every event that it hears.
class EventToggle final : public engine::Component, public ValueArgs::IArgs, public Utility::IEventListener {
public:
    SerInt<IPath> path = std::make_shared<SceneObjectActivePath>();
    RefValue<float> CurrentValue;

    void UpdateToggle();
    void OnEvent(Utility::IEventPoster&, Utility::IEvent&) override { UpdateToggle(); }

private:
    void OnFrame(float) override { UpdateToggle(); }
};

}  // namespace Tamsel
