/*
 * Works out places from the positions of scene objects and the rectangles of interface elements,
 * without changing any of them.
 */
#include "foundation/helpers/TransformExtensions.h"

#include "engine/objects/RectTransform.h"

namespace Tamsel {

using engine::Vector2;
using engine::Vector3;

Vector3 TransformExtensions::PositionOnPath(std::span<const engine::Ref<engine::SceneObject>> points, float t)
{
    // Visits the stretches between neighbouring points until the visitor returns false. A missing
    // point is skipped and the points on both sides of it are joined directly.
    const auto forEachPart = [&](auto visit) {
        const engine::SceneObject* last = nullptr;
        for (const auto& point : points) {
            if (last && point && !visit(last->Position(), point->Position()))
                return;
            if (point)
                last = point.Get();
        }
    };
    float length = 0;
    forEachPart([&](Vector3 from, Vector3 to) {
        length += Distance(from, to);
        return true;
    });

    // The first point that exists is the answer if there are no stretches; without any point it
    // stays a default vector.
    Vector3 result;
    for (const auto& point : points) {
        if (point) {
            result = point->Position();
            break;
        }
    }
    float left = std::max(t, 0.0f) * length;
    forEachPart([&](Vector3 from, Vector3 to) {
        const float part = Distance(from, to);
        // With stretches of 3 and 1 and t = 0.875, 3.5 is left: the first one ends at its far
        // point and leaves 0.5, the second is halved. Above 1, the clamp holds the result at the
        // last point. A stretch of no length would divide by zero.
        result = part > 0 ? Lerp(from, to, engine::Clamp01(left / part)) : to;
        left -= part;
        return left > 0;
    });
    return result;
}

bool TransformExtensions::IsSiblingOf(const engine::SceneObject& a, const engine::SceneObject& b)
{
    return a.Parent() && b.IsChildOf(*a.Parent());
}

Vector3 TransformExtensions::GetPointOnRectEdge(const engine::RectTransform& rect, Vector2 direction)
{
    // Stretches the longer part to 1, so that it reaches the border: (3, 1) becomes (1, 1/3),
    // which in a 60 by 30 element is 30 across and 5 along y from the centre. A direction close to
    // zero isn't divided and stays near the centre.
    if (direction.LengthSquared() >= 9.9999994e-11f)
        direction = direction / std::max(std::abs(direction.x), std::abs(direction.y));
    const engine::Rect local = rect.LocalRect();
    return local.Center() + direction * local.Size() / 2;
}

}  // namespace Tamsel
