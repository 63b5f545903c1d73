#pragma once

#include "engine/base/Math.h"
#include "engine/objects/Component.h"

namespace engine {

/// An object on the canvas is measured in canvas units, of which 1080 fill the height of the view. One of them is this
/// many world units, so that a dog appears exactly where its card is.
constexpr float kCanvasUnit = 11.06f / 1080;

/// Looks at the world from straight ahead, without perspective.
class Camera : public Component {
public:
    float orthographicSize = 5.53f;  ///< half the height of the view in world units
    Rect viewport{0, 0, 1, 1};       ///< the part of the screen that it fills
    Color background = Color::Black();
    int depth = 0;  ///< cameras of higher depth draw over those of lower

    /// Moves the picture but not the camera: for shakes.
    Vector3 shake;
    float shakeAngle = 0;

    /// The oldest one that is active.
    static Camera* Main();

    Vector3 ScreenToWorld(Vector2 screen) const;  ///< z is 0
    Vector2 WorldToScreen(Vector3 world) const;
    Vector3 ViewportToWorld(Vector2 viewport) const;
    Vector2 WorldToViewport(Vector3 world) const;
    /// What it sees of the world.
    Rect ViewRect() const;
    /// From the world to clip space, shake included.
    Matrix4 ViewProjection() const;

private:
    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace engine
