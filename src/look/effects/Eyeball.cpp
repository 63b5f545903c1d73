/*
 * Moves the pupil each frame from the eye's center towards its target, where a target seen by the
 * behaviour goes before targetTransform.
 */
#include "look/effects/Eyeball.h"

#include "engine/objects/SceneObject.h"

namespace Tamsel {

void Eyeball::OnFrame(float)
{
    if (!pupil)
        return;
    const engine::Vector3 center = (eyeCenterPoint ? *eyeCenterPoint : Object()).Position();
    engine::Vector3 target = targetTransform ? targetTransform->Position() : engine::Vector3();
    if (targetingBehaviour)
        if (const ITarget* seen = targetingBehaviour->GetTarget(center.XY()))
            target = engine::Vector3(seen->Position());
    const engine::Vector3 way = target - center;
    const float length = way.Length();
    // Divided by the length in 3D: a target at (3, 0, 4) from the center moves the pupil by 0.6 of
    // eyeRadius.
    const engine::Vector2 look = length > 0.00001f ? way.XY() / length : engine::Vector2();
    pupil->SetPosition(center + engine::Vector3(look * eyeRadius));
}

}  // namespace Tamsel
