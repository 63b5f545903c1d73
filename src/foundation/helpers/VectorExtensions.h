#pragma once

#include "engine/base/Math.h"
#include "foundation/helpers/Vector2Int.h"

namespace engine {
class SceneObject;
}

namespace Tamsel {

class RandomSource;

/// Vectors, and ranges: x is the low end and y the high one. Chance is free here, not that of the run.
class VectorExtensions {
public:
    using Vector2 = engine::Vector2;
    using Vector3 = engine::Vector3;

    /// The part of b that stands upright on a in the plane of the ground.
    static Vector3 ProjectPerpendicular(Vector3 b, Vector3 a);
    static Vector2 ProjectPerpendicular(Vector2 b, Vector2 a);  ///< a of length 1
    static Vector3 ProjectIn2D(Vector3 v) { return {v.x, v.y, 0}; }
    static Vector2 ConvertTo2D(Vector3 v) { return v.XY(); }
    static Vector3 ConvertXYToXZ(Vector2 v, float y = 0) { return {v.x, y, v.y}; }
    static Vector3 Perpendicular(Vector3 v) { return {-v.z, 0, v.x}; }
    static Vector2 DirectionFromAngle(float degrees);

    static int RandomRangeValue(Vector2Int range);  ///< never the high end
    static float RandomRangeValue(Vector2 range);
    static float RandomRangeValue(Vector2 range, RandomSource& random);
    static Vector2 RandomRangeVector(engine::Vector4 range);  ///< x to y, and z to w
    static float Size(Vector2 range) { return range.y - range.x; }
    static bool IsInRange(Vector2 range, float value) { return range.x <= value && value <= range.y; }
    static bool IsInRange(Vector2Int range, int value) { return range.x <= value && value <= range.y; }
    static float ClampInRange(Vector2 range, float value)
    {
        return value < range.x ? range.x : value > range.y ? range.y : value;
    }

    static Vector2Int Floor(Vector2 v);
    static Vector2Int Round(Vector2 v);  ///< halves go to the even neighbour

    /// Turns an object's x axis towards a point.
    static void LookAt2D(engine::SceneObject& self, Vector3 target, float offsetAngle = 0);
    /// A step in the range, round and round; `max` itself is out of it. Throws `std::invalid_argument` for an empty
    /// one.
    static int Loop(int value, int increment, int min, int max);
};

}  // namespace Tamsel
