#pragma once

#include <limits>
#include <memory>

#include "engine/base/Time.h"
#include "engine/objects/Component.h"
#include "foundation/modifiers/ClassicMods.h"
#include "foundation/references/SerInt.h"
#include "look/camera/ICamera.h"

namespace Tamsel {

/// Told once by the camera that it belongs to.
class ICameraBehaviour {
public:
    virtual ~ICameraBehaviour() = default;
    virtual void AttachToCamera(SerInt<ICamera> camera) = 0;
};

/// Moves its camera in every frame.
class ICameraUpdateBehaviour : public ICameraBehaviour {
public:
    virtual void UpdateCamera(ICamera& camera) = 0;
};

class ICameraTrackingData : public ICameraUpdateBehaviour {
public:
    virtual int Priority() const = 0;
    virtual engine::Vector2 Position() const = 0;
};

/// Lets the camera follow something smoothly. Derived classes say where that is.
template <class T>
class CameraTrackingData : public ICameraTrackingData {
public:
    explicit CameraTrackingData(T* trackingObject = nullptr, float trackingDistanceThreshold = 0,
                                bool setPositionImmediate = false)
        : trackingObject(trackingObject),
          trackingDistanceThreshold(trackingDistanceThreshold),
          setPositionImmediate(setPositionImmediate)
    {
    }

    std::shared_ptr<IValueMod> trackingSpeed;  ///< seconds that the camera takes, from the time of the game
    engine::Ref<T> trackingObject;
    float trackingDistanceThreshold;  ///< nearer than this it stays where it is
    bool setPositionImmediate;        ///< the camera begins there
    int priority = 0;

    int Priority() const override { return priority; }
    void AttachToCamera(SerInt<ICamera> camera) override
    {
        if (setPositionImmediate && camera)
            camera->SetTrackingPosition(engine::Vector3(Position()));
    }
    void UpdateCamera(ICamera& camera) override
    {
        const engine::Vector3 from = camera.TrackingPosition(), goal(Position());
        if ((goal - from).Length() < trackingDistanceThreshold)
            return;
        const float seconds =
            ValueUpdateExtensions::GetValue<float>(trackingSpeed.get(), float(engine::Time::Now()), camera);
        engine::Vector3 velocity = camera.Velocity();
        camera.SetTrackingPosition(engine::SmoothDamp(from, goal, velocity, seconds,
                                                      std::numeric_limits<float>::infinity(), engine::Time::Delta()));
        camera.SetVelocity(velocity);
    }
};

/// Keeps its object at a point of the view: 0, 0 is the lower left corner and 1, 1 the upper right one.
class AnchorToCameraPoint final : public engine::Component, public ICameraBehaviour {
public:
    SerInt<ICamera> Camera;
    engine::Vector2 anchorPoint;

    void AttachToCamera(SerInt<ICamera> camera) override { Camera = std::move(camera); }

private:
    void OnFrame(float seconds) override;
};

}  // namespace Tamsel
