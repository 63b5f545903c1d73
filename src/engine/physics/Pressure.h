#pragma once

#include "engine/base/Math.h"

namespace engine {

/// How hard two bodies press against each other at one place of the world, in one step. What hangs between two others
/// is held by that alone.
struct Pressure {
    Vector2 place;
    float push = 0;  ///< apart
    float grip = 0;  ///< along each other
};

}  // namespace engine
