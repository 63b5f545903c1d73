#pragma once

#include "engine/base/Math.h"

namespace engine {
class Camera;
class Selectable;
}  // namespace engine

namespace Tamsel {

class InputExtensions {
public:
    /// Where a gamepad goes from a point of the screen in a direction: to the nearest element, rather straight ahead
    /// than aside. Null when there is none. The distance is compared squared.
    static engine::Selectable* FindClosestSelectable(engine::Vector2 originScreen, engine::Vector2 directionScreen,
                                                     const engine::Camera& camera, float maxAngleDegrees,
                                                     float maxSquaredDistance, bool ignoreNonNavigated = true,
                                                     const engine::Selectable* current = nullptr);
};

}  // namespace Tamsel
