#pragma once

#include "engine/base/Math.h"

namespace engine {
class Camera;
class Canvas;
class Selectable;
}  // namespace engine

namespace Tamsel {

/// Places on a canvas are counted in its units from its centre.
class UIExtensions {
public:
    /// Without a camera, through that of the canvas, or else the main one. A camera that fills a part of the screen
    /// counts as if it filled all of it, unless `useNormalizeViewPort` is set.
    static engine::Vector3 WorldToCanvasPosition(const engine::Canvas& canvas, engine::Vector3 world,
                                                 const engine::Camera* camera = nullptr,
                                                 bool useNormalizeViewPort = false);
    static engine::Vector3 ViewportToCanvasPosition(const engine::Canvas& canvas, engine::Vector2 viewport);
    static engine::Vector3 ScreenToCanvasPosition(const engine::Canvas& canvas, engine::Vector2 screen);
    /// The world's point below the pointer, seen through the camera of the canvas.
    static engine::Vector3 MouseUIPosition(const engine::Canvas& canvas);

    /// The neighbour set by hand in one of the four directions; null when there is none, or for a slanted direction
    /// whose longer part isn't 1.
    static engine::Selectable* FindSelectable(const engine::Selectable& from, engine::Vector2 direction);
};

}  // namespace Tamsel
