#pragma once

#include <vector>

#include "engine/base/Math.h"

namespace engine {

/// A part of a collider's outline: a circle (one point and a radius), a line (two points) or a convex polygon (three or
/// more, in order).
struct ShapePiece {
    std::vector<Vector2> points;
    float radius = 0;
    float density = 1;  ///< less where pieces lie on top of each other
};

}  // namespace engine
