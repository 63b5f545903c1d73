/*
 * Pins an object to a relative point of the camera's view in every frame.
 */
#include "look/camera/CameraBehaviours.h"

#include "engine/objects/SceneObject.h"
#include "engine/view/Camera.h"

namespace Tamsel {

void AnchorToCameraPoint::OnFrame(float)
{
    const engine::Camera* camera = Camera ? Camera->Camera() : nullptr;
    if (!camera)
        return;
    const engine::Rect view = camera->ViewRect();
    const engine::Vector2 point = view.Min() + view.Size() * anchorPoint;
    // Keeps its own z, so only its place in the view changes.
    Object().SetPosition({point.x, point.y, Object().Position().z});
}

}  // namespace Tamsel
