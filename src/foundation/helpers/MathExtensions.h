#pragma once

#include <algorithm>
#include <cmath>
#include <limits>
#include <span>

#include "engine/base/Math.h"
#include "foundation/helpers/VectorExtensions.h"

namespace engine {
class SceneObject;
}

namespace Tamsel {

/// Ranges are vectors: x is the low end and y the high one.
class MathExtensions {
public:
    using Vector2 = engine::Vector2;
    using Vector3 = engine::Vector3;
    using Vector4 = engine::Vector4;
    using Rect = engine::Rect;

    /// From one range to another, and never beyond the second.
    static float MapInRange(float value, Vector2 from, Vector2 to);
    /// The x range is in x and z, the y range in y and w.
    static Vector2 MapInRange(Vector2 value, Vector4 from, Vector4 to);
    static float ClampInRange(float value, Vector2 range)
    {
        return value < range.x ? range.x : value > range.y ? range.y : value;
    }

    /// The remainder with the sign of m; x itself for an m of 0.
    static int Mod(int x, int m) { return m == 0 ? x : static_cast<int>((static_cast<long long>(x) % m + m) % m); }
    static float Mod(float x, float m) { return std::fmod(std::fmod(x, m) + m, m); }
    /// Into the range from `min` to just below `max`.
    static float Wrap(float value, float min, float max);
    static int Wrap(int value, int min, int max);
    /// The same, after a step.
    static int WrapIncrement(int value, int increment, int min, int max);
    static float WrapIncrement(float value, float increment, float min, float max);

    // Free chance, not that of the run
    static Vector2 RandomRectPosition(Rect rect);
    static Vector2Int RandomBetween(Vector2Int min, Vector2Int max);  ///< never the high ends
    static Vector2 RandomBetween(Vector2 min, Vector2 max);
    static Vector3 RandomBetween(Vector3 min, Vector3 max);

    static Vector2 TopLeft(Rect r) { return {r.XMin(), r.YMax()}; }
    static Vector2 TopRight(Rect r) { return r.Max(); }
    static Vector2 BottomLeft(Rect r) { return r.Min(); }
    static Vector2 BottomRight(Rect r) { return {r.XMax(), r.YMin()}; }
    static Rect Padding(Rect r, float x, float y)
    {
        return Rect::MinMax({r.x + x, r.y + y}, {r.XMax() - x, r.YMax() - y});
    }
    static Rect PaddingPercent(Rect r, float x, float y) { return Padding(r, r.width * x, r.height * y); }

    static int Sum(Vector2Int v) { return v.x + v.y; }
    static float Sum(std::span<const float> values);
    static float Max(Vector2 v) { return std::max(v.x, v.y); }
    static int Max(Vector2Int v) { return std::max(v.x, v.y); }
    // Part by part, with 0, 0 among them
    static Vector2Int Max(std::span<const Vector2Int> range);
    static Vector2Int Min(std::span<const Vector2Int> range);
    // Part by part; z is 0. Infinite for nothing.
    static Vector3 Max(std::span<const Vector3> range);
    static Vector3 Min(std::span<const Vector3> range);
    /// The largest x and the largest y of what `selector` makes of the items.
    template <class List, class Selector>
    static Vector2 Max(const List& items, Selector selector)
    {
        Vector2 largest{std::numeric_limits<float>::lowest(), std::numeric_limits<float>::lowest()};
        for (const auto& item : items) {
            const auto v = selector(item);
            largest = {std::max(largest.x, static_cast<float>(v.x)), std::max(largest.y, static_cast<float>(v.y))};
        }
        return largest;
    }
    /// The same, rounded.
    template <class List, class Selector>
    static Vector2Int MaxInt(const List& items, Selector selector)
    {
        return VectorExtensions::Round(Max(items, selector));
    }

    // Layers
    static bool IsInLayerMask(int layer, unsigned mask) { return mask >> (unsigned(layer) & 31) & 1; }
    static bool IsInLayerMask(const engine::SceneObject& object, unsigned mask);
    static bool ContainsLayers(unsigned a, unsigned b) { return (a & b) == b; }
};

}  // namespace Tamsel
