#pragma once

#include "game/interface/ScrumbleCamera.h"

namespace Scrumble {

/// Keeps the height of the yard on wide screens and its width on narrow ones.
class CameraScaleByLandscape : public ScrumbleCamera::IScrumbleCameraState {
public:
    std::string id;
    Vector2 minResolution;
    Vector2 maxResolution{1920, 1080};
    float referenceAspect = 1.78f;
    Vector2 cameraOffset;
    float referenceOrthoSize = 5.53f;

    static float ScreenAspect();

    std::string StateID() const override { return id; }
    Vector2 StateOffset() const override { return cameraOffset; }
    void SetStateOffset(Vector2 offset) override { cameraOffset = offset; }
    void ApplyTo(Tamsel::ICamera& camera) override;
    /// Fills its parent on a narrow screen; stays in the middle of a wide one, no larger than `maxResolution`.
    void ApplyTo(engine::RectTransform* rect) override;
};

}  // namespace Scrumble
