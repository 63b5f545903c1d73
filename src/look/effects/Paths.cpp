/*
 * Turns a progress into the place or visibility of objects. The components hold the value and hand
 * it to their paths in every frame; the paths decide what it means. EventToggle passes on the
 * whole reference where a path accepts one, the others just the number.
 */
#include "look/effects/Paths.h"

#include <limits>

#include "engine/base/Time.h"
#include "engine/objects/SceneObject.h"
#include "foundation/helpers/TransformExtensions.h"

namespace Tamsel {

using engine::Ref;
using engine::SceneObject;

void TransformPath::OnUpdate(float value)
{
    if (!target || points.empty())
        return;
    const engine::Vector3 goal = TransformExtensions::PositionOnPath(points, value);
    // The target trails behind the goal, and velocity carries its motion from one call to the
    // next. It therefore needs further calls to arrive, even when the value no longer changes.
    target->SetPosition(engine::SmoothDamp(target->Position(), goal, velocity, smoothingTime,
                                           std::numeric_limits<float>::infinity(), engine::Time::Delta()));
}

void SceneObjectActivePath::OnUpdate(float value)
{
    if (target)
        target->SetActive(value > 0);
}

void SceneObjectActivePath::OnUpdate(RefValue<float> data)
{
    if (!target)
        return;
    const auto* choice = dynamic_cast<const ISerializedRef<bool>*>(data.ObjectValue());
    // A shared switch overrides the comparison. Without one and with the defaults, 0.2 shows the
    // target and 0 hides it.
    const bool active = choice ? choice->Value() : compareValue.IsValid(data.Value());
    target->SetActive(active);
    // The place is taken over only while the target is shown, so a hidden one stays where it was.
    if (const auto* place = dynamic_cast<const ISerializedRef<Ref<SceneObject>>*>(data.ObjectValue()); active && place)
        if (const Ref<SceneObject> object = place->Value())
            target->SetPosition(object->Position());
}

void SplinePath::OnUpdate(float t)
{
    if (transform && spline)
        transform->SetPosition(spline->Evaluate(t));
}

void SplinePathGroup::OnUpdate(float value)
{
    currentValue = value;
    for (SplinePath& path : paths)
        path.OnUpdate(value);
}

void MoveAlongPath::OnFrame(float)
{
    if (path)
        path->OnUpdate(CurrentValue.Value());
}

void MoveAlongSpline::OnFrame(float)
{
    // The updater gets the last result as its input, so progress builds up over the frames.
    if (ValueUpdater)
        CurrentValue = IModExtensions::GetValueWithArgs<float>(ValueUpdater.get(), CurrentValue, *this);
    for (const SerInt<IPath>& spline : splines)
        if (spline)
            spline->OnUpdate(CurrentValue);
}

void EventToggle::UpdateToggle()
{
    if (!path)
        return;
    if (auto* whole = dynamic_cast<IUpdater<RefValue<float>>*>(path.Value()))
        whole->OnUpdate(CurrentValue);
    else
        path->OnUpdate(CurrentValue.Value());
}

}  // namespace Tamsel
