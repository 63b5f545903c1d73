/*
 * Keeps an object upright at a fixed world offset from its parent, set anew in each late frame.
 * With a zero offset OnStart measures it: an object at x 12 under a parent at 10 keeps 2.
 */
#include "game/screens/widgets/IgnoreParentRotation.h"

#include "engine/base/Log.h"
#include "engine/objects/SceneObject.h"

namespace Scrumble {

void IgnoreParentRotation::OnStart()
{
    const SceneObject* parent = Object().Parent();
    if (!parent) {
        Log::Warning(Object().Name() + ": IgnoreParentRotation has no parent to follow.");
        SetEnabled(false);
    } else if (worldOffset == Vector3{}) {
        worldOffset = Object().Position() - parent->Position();
    }
}

void IgnoreParentRotation::OnLateFrame(float)
{
    const SceneObject* parent = Object().Parent();
    if (!parent)
        return;
    Object().SetPosition(parent->Position() + worldOffset);
    Object().SetAngle(0);
}

}  // namespace Scrumble
