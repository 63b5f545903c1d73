/*
 * Converts places between world, screen and canvas, and finds the neighbours of interface
 * elements. World and screen places are first turned into fractions of the view and then meet in
 * ViewportToCanvasPosition, which scales them to the canvas. Where a camera or rectangle is needed
 * and there is none, the conversions return a zero vector.
 */
#include "foundation/helpers/UIExtensions.h"

#include <cmath>

#include "engine/app/Runtime.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Selectable.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/SceneObject.h"
#include "engine/view/Screen.h"

namespace Tamsel {

using engine::Camera;
using engine::Canvas;
using engine::Vector2;
using engine::Vector3;

namespace {

const Camera* CameraOf(const Canvas& canvas)
{
    return canvas.camera ? canvas.camera.Get() : Camera::Main();
}

}  // namespace

Vector3 UIExtensions::WorldToCanvasPosition(const Canvas& canvas, Vector3 world, const Camera* camera,
                                            bool useNormalizeViewPort)
{
    if (!camera)
        camera = CameraOf(canvas);
    if (!camera)
        return {};
    Vector2 viewport = camera->WorldToViewport(world);
    // From a fraction of the camera's part to one of the screen: if the part starts at (0.5, 0)
    // with size (0.5, 1), its middle becomes (0.75, 0.5).
    if (useNormalizeViewPort)
        viewport = camera->viewport.Min() + viewport * camera->viewport.Size();
    return ViewportToCanvasPosition(canvas, viewport);
}

Vector3 UIExtensions::ViewportToCanvasPosition(const Canvas& canvas, Vector2 viewport)
{
    const engine::RectTransform* rect = canvas.Object().Rect();
    // Half is taken off as the fractions count from a corner and the result from the centre: (1,
    // 1) on an 800 by 600 canvas gives (400, 300).
    return rect ? Vector3((viewport - Vector2{0.5f, 0.5f}) * rect->SizeDelta()) : Vector3();
}

Vector3 UIExtensions::ScreenToCanvasPosition(const Canvas& canvas, Vector2 screen)
{
    return ViewportToCanvasPosition(canvas, screen / engine::Screen::Size());
}

Vector3 UIExtensions::MouseUIPosition(const Canvas& canvas)
{
    const Camera* camera = CameraOf(canvas);
    return camera ? camera->ScreenToWorld(engine::Runtime::Current().devices.Pointer().MousePosition()) : Vector3();
}

engine::Selectable* UIExtensions::FindSelectable(const engine::Selectable& from, Vector2 direction)
{
    using engine::MoveDirection;
    // The longer part decides, and on a tie the horizontal one: (1, 1) means right.
    const bool level = std::abs(direction.x) >= std::abs(direction.y);
    const float part = level ? direction.x : direction.y;
    // This also turns away a zero direction, whose longer part is 0.
    if (std::abs(std::abs(part) - 1) >= 1e-5f)
        return nullptr;
    const MoveDirection towards = level ? (part > 0 ? MoveDirection::Right : MoveDirection::Left)
                                        : (part > 0 ? MoveDirection::Up : MoveDirection::Down);
    // The value of the direction is the index, so the order of MoveDirection and that of the
    // neighbours must agree.
    return from.neighbours[std::size_t(towards)].Get();
}

}  // namespace Tamsel
