/*
 * Hands the main camera to the canvas on its own object as it is created, if there is one.
 */
#include "game/interface/FindUICamera.h"

#include "engine/interface/Canvas.h"
#include "engine/objects/SceneObject.h"

namespace Scrumble {

void FindUICamera::OnCreate()
{
    if (auto* canvas = Object().Get<engine::Canvas>())
        canvas->camera = engine::Camera::Main();
}

}  // namespace Scrumble
