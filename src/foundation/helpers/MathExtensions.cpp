/*
 * Maps and wraps numbers, draws random points, and reduces lists to a sum or to bounds. Vector
 * versions work part by part, mostly through the simpler overloads. The random ones draw x first,
 * then y, then z.
 */
#include "foundation/helpers/MathExtensions.h"

#include <numeric>

#include "engine/base/Random.h"
#include "engine/objects/SceneObject.h"

namespace Tamsel {

using engine::Sparkle;
using engine::Vector2;
using engine::Vector3;

float MathExtensions::MapInRange(float value, Vector2 from, Vector2 to)
{
    // 5 in 0 to 10 becomes 150 in 100 to 200, while 12 gives 220 and is clamped to 200. The ends
    // of `from` must differ, as their distance is the divisor, and `to` must run upwards for the
    // clamp.
    return ClampInRange(to.x + (value - from.x) * (to.y - to.x) / (from.y - from.x), to);
}

Vector2 MathExtensions::MapInRange(Vector2 value, Vector4 from, Vector4 to)
{
    return {MapInRange(value.x, {from.x, from.z}, {to.x, to.z}), MapInRange(value.y, {from.y, from.w}, {to.y, to.w})};
}

float MathExtensions::Wrap(float value, float min, float max)
{
    const float range = max - min;
    // Rounding down also brings in values below the range: -1 in 0 to 10 is -1 + 10 = 9.
    return range == 0 ? min : value - range * std::floor((value - min) / range);
}

int MathExtensions::Wrap(int value, int min, int max)
{
    // `max` itself wraps to `min`: 10 in 0 to 10 gives 0. Without the first case an empty range
    // would return the value unchanged, since Mod by 0 does so.
    return min == max ? max : min + Mod(value - min, max - min);
}

int MathExtensions::WrapIncrement(int value, int increment, int min, int max)
{
    // 9 plus 3 in 0 to 10 gives 2, and 0 minus 1 gives 9.
    return max <= min ? min : Mod(value + increment - min, max - min) + min;
}

float MathExtensions::WrapIncrement(float value, float increment, float min, float max)
{
    // `max` must differ from `min` here, as a floating-point remainder by 0 is not a number.
    return Mod(value - min + increment, max - min) + min;
}

Vector2 MathExtensions::RandomRectPosition(Rect rect)
{
    return RandomBetween(rect.Min(), rect.Max());
}

Vector2Int MathExtensions::RandomBetween(Vector2Int min, Vector2Int max)
{
    const int x = Sparkle::RandomInt(min.x, max.x);
    return {x, Sparkle::RandomInt(min.y, max.y)};
}

Vector2 MathExtensions::RandomBetween(Vector2 min, Vector2 max)
{
    const float x = Sparkle::RandomFloat(min.x, max.x);
    return {x, Sparkle::RandomFloat(min.y, max.y)};
}

Vector3 MathExtensions::RandomBetween(Vector3 min, Vector3 max)
{
    const Vector2 flat = RandomBetween(min.XY(), max.XY());
    return {flat, Sparkle::RandomFloat(min.z, max.z)};
}

float MathExtensions::Sum(std::span<const float> values)
{
    return std::accumulate(values.begin(), values.end(), 0.0f);
}

Vector2Int MathExtensions::Max(std::span<const Vector2Int> range)
{
    Vector2Int result;
    for (const Vector2Int v : range)
        result = {std::max(result.x, v.x), std::max(result.y, v.y)};
    return result;
}

Vector2Int MathExtensions::Min(std::span<const Vector2Int> range)
{
    Vector2Int result;
    for (const Vector2Int v : range)
        result = {std::min(result.x, v.x), std::min(result.y, v.y)};
    return result;
}

Vector3 MathExtensions::Max(std::span<const Vector3> range)
{
    constexpr float kInfinity = std::numeric_limits<float>::infinity();
    // Infinity gives way to the first entry, so negative entries count, unlike in the Vector2Int
    // version.
    Vector3 result{-kInfinity, -kInfinity};
    for (const Vector3 v : range)
        result = {std::max(result.x, v.x), std::max(result.y, v.y)};
    return result;
}

Vector3 MathExtensions::Min(std::span<const Vector3> range)
{
    constexpr float kInfinity = std::numeric_limits<float>::infinity();
    Vector3 result{kInfinity, kInfinity};
    for (const Vector3 v : range)
        result = {std::min(result.x, v.x), std::min(result.y, v.y)};
    return result;
}

bool MathExtensions::IsInLayerMask(const engine::SceneObject& object, unsigned mask)
{
    // The layer number picks the bit: layer 3 is in a mask of 8.
    return IsInLayerMask(object.layer, mask);
}

}  // namespace Tamsel
