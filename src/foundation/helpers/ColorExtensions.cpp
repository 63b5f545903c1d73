/*
 * Compares colours and eases one into another. Both comparisons hand their own test of two floats
 * to one helper, which wants it to hold for all four channels.
 */
#include "foundation/helpers/ColorExtensions.h"

#include <cmath>
#include <limits>

#include "engine/base/Time.h"

namespace Tamsel {

using engine::Color;
using engine::Vector3;

namespace {

template <class Same>
bool EachPart(Color a, Color b, Same same)
{
    return same(a.r, b.r) && same(a.g, b.g) && same(a.b, b.b) && same(a.a, b.a);
}

}  // namespace

bool ColorExtensions::EqualRGBA(Color a, Color b)
{
    // The tolerance is relative, so 0 equals only 0, and needs the exact test first because 0 < 0
    // fails.
    return EachPart(
        a, b, [](float x, float y) { return x == y || std::abs(x - y) < 1e-6f * std::max(std::abs(x), std::abs(y)); });
}

bool ColorExtensions::EqualByteValue(Color a, Color b)
{
    // 0.5 and 0.501 both round to 128, so they count as equal.
    return EachPart(a, b, [](float x, float y) { return std::nearbyint(x * 255) == std::nearbyint(y * 255); });
}

Color ColorExtensions::SmoothDamp(Color color, Color to, Vector3& velocity, float smoothTime)
{
    // The caller must keep `velocity` between frames.
    const Vector3 next = engine::SmoothDamp({color.r, color.g, color.b}, {to.r, to.g, to.b}, velocity, smoothTime,
                                            std::numeric_limits<float>::infinity(), engine::Time::Delta());
    return {next.x, next.y, next.z, color.a};
}

}  // namespace Tamsel
