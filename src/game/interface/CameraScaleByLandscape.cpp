/*
 * Fits a camera or a rect to screens of other proportions than the reference, judging both by the
 * same rounded aspect. Narrower screens show more height or fill the parent; on others the size is
 * kept within limits.
 */
#include "game/interface/CameraScaleByLandscape.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/RectTransform.h"
#include "engine/view/Screen.h"

namespace Scrumble {

float CameraScaleByLandscape::ScreenAspect()
{
    // Halves go to the even neighbour.
    return float(std::nearbyint(double(engine::Screen::Aspect()) * 100) / 100);
}

void CameraScaleByLandscape::ApplyTo(Tamsel::ICamera& camera)
{
    camera.SetTrackingPosition(Vector3(cameraOffset));
    // Never goes below the reference. A size of 5 made for an aspect of 1.6 becomes 6.25 at 1.28.
    if (auto* ortho = dynamic_cast<Tamsel::IOrthoCamera*>(&camera))
        ortho->SetOrthoSize(std::max(referenceOrthoSize, referenceOrthoSize * (referenceAspect / ScreenAspect())));
}

void CameraScaleByLandscape::ApplyTo(engine::RectTransform* rect)
{
    if (!rect)
        return;
    if (ScreenAspect() < referenceAspect) {
        rect->SetAnchors({0, 0}, {1, 1});
        rect->SetAnchoredPosition({});
        rect->SetSizeDelta({});
        return;
    }
    // Read before the anchors change, as the size may depend on them.
    const Vector2 size = rect->Size();
    rect->SetAnchors({0.5f, 0.5f});
    rect->SetPivot({0.5f, 0.5f});
    rect->SetAnchoredPosition({});
    rect->SetSize(
        {std::clamp(size.x, minResolution.x, maxResolution.x), std::clamp(size.y, minResolution.y, maxResolution.y)});
}

}  // namespace Scrumble
