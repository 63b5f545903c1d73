#pragma once

#include "engine/base/Math.h"

namespace engine {
class Camera;
class RectTransform;
}  // namespace engine

namespace Tamsel {

/// A camera that can be told where to look.
class ICamera {
public:
    virtual ~ICamera() = default;
    virtual engine::Camera* Camera() const = 0;
    virtual engine::Vector3 TrackingPosition() const = 0;
    virtual void SetTrackingPosition(engine::Vector3 position) = 0;
    virtual engine::Vector3 Velocity() const = 0;
    virtual void SetVelocity(engine::Vector3 velocity) = 0;
    virtual engine::Rect Rect() const = 0;  ///< the part of the screen that it fills
};

class IOrthoCamera : public ICamera {
public:
    virtual float OrthoSize() const = 0;  ///< half the height of the view, in world units
    virtual void SetOrthoSize(float size) = 0;
};

/// A way for a camera to stand, and for the interface to fit to it.
class ICameraState {
public:
    virtual ~ICameraState() = default;
    virtual void ApplyTo(ICamera& camera) = 0;
    virtual void ApplyTo(engine::RectTransform* rect) = 0;
};

}  // namespace Tamsel
