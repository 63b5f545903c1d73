/*
 * Picks the element for a step of the gamepad by going through all selectables once, dropping
 * those that can't be used, are too far or too far aside, and keeping the best score. Distances
 * and angles are measured on the screen.
 */
#include "foundation/input/InputExtensions.h"

#include <limits>

#include "engine/interface/Selectable.h"
#include "engine/view/Camera.h"

namespace Tamsel {

using engine::Vector2;

engine::Selectable* InputExtensions::FindClosestSelectable(Vector2 originScreen, Vector2 directionScreen,
                                                           const engine::Camera& camera, float maxAngleDegrees,
                                                           float maxSquaredDistance, bool ignoreNonNavigated,
                                                           const engine::Selectable* current)
{
    const Vector2 direction = directionScreen.Normalized();
    engine::Selectable* best = nullptr;
    float bestScore = std::numeric_limits<float>::lowest();
    for (engine::Selectable* candidate : engine::Selectable::All()) {
        if (candidate->IsDestroyed() || !candidate->IsActiveAndEnabled() || !candidate->IsInteractable() ||
            candidate == current ||
            (ignoreNonNavigated && candidate->navigation == engine::Selectable::Navigation::None))
            continue;
        const Vector2 way = camera.WorldToScreen(candidate->Object().Position()) - originScreen;
        const float squared = way.LengthSquared();
        // An element right at the origin has no direction to compare.
        if (squared <= 0 || squared > maxSquaredDistance)
            continue;
        // Rounding could push the cosine just past 1, where acos gives no number.
        const float straight = std::clamp(Dot(direction, way.Normalized()), -1.0f, 1.0f);
        if (std::acos(straight) * engine::kDegrees > maxAngleDegrees)
            continue;
        // Nearness counts squared: 50 pixels away at 60 degrees scores about 0.5 / 2500 and beats
        // 100 pixels straight ahead with 1 / 10000. An element that can't be reached doesn't raise
        // the best score, so it never hides another.
        if (const float score = straight / (squared + 0.001f); score > bestScore && candidate->CanBeReached()) {
            bestScore = score;
            best = candidate;
        }
    }
    return best;
}

}  // namespace Tamsel
