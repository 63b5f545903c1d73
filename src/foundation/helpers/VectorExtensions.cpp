/*
 * Projects, rounds and turns vectors, and draws random values from ranges given as vectors. The
 * draws use the engine's generator, except in the overload that takes a RandomSource and advances
 * that one instead.
 */
#include "foundation/helpers/VectorExtensions.h"

#include <stdexcept>

#include "engine/base/Random.h"
#include "engine/objects/SceneObject.h"
#include "foundation/chance/RandomSource.h"
#include "foundation/helpers/MathExtensions.h"

namespace Tamsel {

using engine::Sparkle;
using engine::Vector2;
using engine::Vector3;

Vector3 VectorExtensions::ProjectPerpendicular(Vector3 b, Vector3 a)
{
    // The perpendicular has no height, so that of b drops out: for a = (0, 0, 2) and b = (3, 5, 4)
    // the result is (3, 0, 0).
    const Vector3 normal = Perpendicular(a).Normalized();
    return normal * Dot(b, normal);
}

Vector2 VectorExtensions::ProjectPerpendicular(Vector2 b, Vector2 a)
{
    const Vector2 side{-a.y, a.x};
    // The dot product takes the side at its full length, which is that of a; hence a must have
    // length 1 for a true projection.
    return side.Normalized() * Dot(b, side);
}

Vector2 VectorExtensions::DirectionFromAngle(float degrees)
{
    return {std::cos(degrees * engine::kRadians), std::sin(degrees * engine::kRadians)};
}

int VectorExtensions::RandomRangeValue(Vector2Int range)
{
    return Sparkle::RandomInt(range.x, range.y);
}

float VectorExtensions::RandomRangeValue(Vector2 range)
{
    return Sparkle::RandomFloat(range.x, range.y);
}

float VectorExtensions::RandomRangeValue(Vector2 range, RandomSource& random)
{
    return range.x + static_cast<float>(random.NextDouble() * static_cast<double>(Size(range)));
}

Vector2 VectorExtensions::RandomRangeVector(engine::Vector4 range)
{
    const float first = Sparkle::RandomFloat(range.x, range.y);
    return {first, Sparkle::RandomFloat(range.z, range.w)};
}

Vector2Int VectorExtensions::Floor(Vector2 v)
{
    // A cast alone would cut towards zero; with floor, -0.5 becomes -1.
    return {static_cast<int>(std::floor(v.x)), static_cast<int>(std::floor(v.y))};
}

Vector2Int VectorExtensions::Round(Vector2 v)
{
    return {static_cast<int>(std::nearbyint(v.x)), static_cast<int>(std::nearbyint(v.y))};
}

void VectorExtensions::LookAt2D(engine::SceneObject& self, Vector3 target, float offsetAngle)
{
    const Vector3 way = target - self.Position();
    // Height differences in z play no part. A target at the object's own place gives an angle of 0
    // plus the offset.
    self.SetAngle(std::atan2(way.y, way.x) * engine::kDegrees + offsetAngle);
}

int VectorExtensions::Loop(int value, int increment, int min, int max)
{
    // An empty range has no value to land on, so it is refused before the step is taken.
    if (max <= min)
        throw std::invalid_argument("max must be greater than min");
    return MathExtensions::WrapIncrement(value, increment, min, max);
}

}  // namespace Tamsel
