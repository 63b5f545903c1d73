#include "game/yard/overflow/EntityThresholdTracker.h"

#include <algorithm>

#include "engine/objects/SceneObject.h"
#include "engine/physics/Rigidbody.h"

namespace Scrumble {

void EntityThresholdTracker::OnFrame(float)
{
    const Vector3 place = Object().Position();
    if (place.x > Max.x || place.x < Min.x || place.y < Min.y)
        Object().Destroy();
    auto* body = Object().Get<engine::Rigidbody>();
    if (body && place.y > Max.y)
        body->SetVelocity({body->Velocity().x, std::min(body->Velocity().y, 0.0f)});
}

}  // namespace Scrumble
