#pragma once

#include <algorithm>

#include "engine/base/Math.h"

namespace engine {

/// A stick at rest is never quite at the centre, and seldom gets quite to the rim.
inline Vector2 WithoutDrift(Vector2 stick)
{
    constexpr float kRest = 0.125f, kRim = 0.925f;
    const float length = stick.Length();
    return length <= kRest ? Vector2() : stick * (std::min((length - kRest) / (kRim - kRest), 1.0f) / length);
}

}  // namespace engine
