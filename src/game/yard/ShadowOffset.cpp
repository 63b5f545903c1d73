#include "game/yard/ShadowOffset.h"

#include "engine/objects/SceneObject.h"

namespace Scrumble {

// Remembers the shadow's local place, to which OnLateFrame adds the offset afresh each time, so
// that nothing accumulates.
void ShadowOffset::OnStart()
{
    startPosition_ = Object().LocalPosition();
}

void ShadowOffset::OnLateFrame(float)
{
    const SceneObject* parent = Object().Parent();
    if (!parent)
        return;
    const Vector3 place = parent->Position();
    // The difference of two converted points cancels the parent's position and leaves the offset
    // in its local axes.
    Object().SetLocalPosition(startPosition_ + parent->ToLocal(place + Vector3(worldOffset)) - parent->ToLocal(place));
}

}  // namespace Scrumble
