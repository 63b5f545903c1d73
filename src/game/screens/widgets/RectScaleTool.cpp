/*
 * Lays out a rectangle in two separate ways: Follow lets the camera's active state set it, and
 * UpdateAspect works from the screen's aspect alone.
 */
#include "game/screens/widgets/RectScaleTool.h"

#include <cmath>

#include "engine/objects/RectTransform.h"
#include "engine/objects/SceneObject.h"
#include "game/common/Locator.h"
#include "game/interface/CameraScaleByLandscape.h"
#include "game/interface/ScrumbleCamera.h"

namespace Scrumble {

void RectScaleTool::Follow()
{
    const ScrumbleCamera* camera = Instance().Camera();
    if (camera && camera->ActiveState() && targetRect)
        camera->ActiveState()->ApplyTo(targetRect->Rect());
}

void RectScaleTool::UpdateAspect()
{
    if (!targetRect)
        return;
    engine::RectTransform& rect = targetRect->MakeRect();
    // Rounded to two decimals: 1920 by 1080 gives 1.78.
    const float reference = float(std::nearbyint(double(referenceWidth / referenceHeight) * 100) / 100);
    // Read before the anchors change, because they can alter the height that the wide case keeps.
    const float height = rect.Height();
    if (CameraScaleByLandscape::ScreenAspect() < reference) {
        rect.SetAnchors({0, 0}, {1, 1});
        rect.SetSizeDelta({});
    } else {
        rect.SetAnchors({0.5f, 0.5f});
        rect.SetPivot({0.5f, 0.5f});
        rect.SetSize({referenceWidth, height});
    }
    rect.SetAnchoredPosition({});
}

}  // namespace Scrumble
