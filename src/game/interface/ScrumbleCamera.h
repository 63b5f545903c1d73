#pragma once

#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/view/Camera.h"
#include "foundation/Events.h"
#include "game/Engine.h"
#include "look/camera/ICamera.h"

namespace Scrumble {

/// Fits the yard to the screen whenever that changes, and knows how fast the finger moves.
class ScrumbleCamera : public Component, public Tamsel::IOrthoCamera, public Tamsel::ICameraState {
public:
    /// How the camera stands for a kind of screen.
    class IScrumbleCameraState : public Tamsel::ICameraState, public Tamsel::IMetaEvent {
    public:
        virtual std::string StateID() const = 0;
        virtual Vector2 StateOffset() const = 0;
        virtual void SetStateOffset(Vector2 offset) = 0;
    };

    std::shared_ptr<IScrumbleCameraState> mobileState;
    std::vector<Ref<SceneObject>> uiTargets;
    Vector3 offset;  ///< added to every place it is sent to

    engine::Camera* Camera() const override;
    Vector3 TrackingPosition() const override;
    void SetTrackingPosition(Vector3 position) override;
    Vector3 Velocity() const override { return velocity_; }
    void SetVelocity(Vector3 velocity) override { velocity_ = velocity; }
    engine::Rect Rect() const override;
    float OrthoSize() const override;
    void SetOrthoSize(float size) override;

    const std::shared_ptr<IScrumbleCameraState>& ActiveState() const { return activeState_; }
    std::string StateID() const;
    Vector2 StateOffset() const { return offset.XY(); }
    void SetStateOffset(Vector2 value) { offset = Vector3(value); }
    void ApplyTo(Tamsel::ICamera& camera) override;
    void ApplyTo(engine::RectTransform* rect) override;
    void UpdateCameraState();
    void UpdateOffsetX(float x);
    void UpdateOffsetY(float y);

    /// Of the finger in this gesture, in world units per second: what a thrown dog gets. At most as long as the
    /// settings allow.
    Vector3 MouseVelocity() const;
    /// A new touch begins, or a dog comes without one: the last throw is forgotten.
    void ClearMouseTracking() { history_.clear(); }

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame(float seconds) override;

private:
    struct Sample {
        Vector2 position;
        double time;
    };
    void TestScreenChange();
    void UpdateMouseTracking();

    Ref<engine::Camera> camera_;
    std::shared_ptr<IScrumbleCameraState> activeState_;
    std::deque<Sample> history_;  ///< oldest first
    Vector3 velocity_;
    Vector2 resolution_;
    bool portrait_ = false;
};

}  // namespace Scrumble
