/*
 * Builds a capsule from one rectangle and two circles, or from a single circle when both scaled
 * sides are equal.
 */
#include "engine/physics/CapsuleCollider.h"

#include <algorithm>
#include <cmath>

namespace engine {

void CapsuleCollider::SetSize(Vector2 size)
{
    if (size == size_)
        return;
    size_ = size;
    Reshape();
}

void CapsuleCollider::Outline(Vector2 scale, std::vector<ShapePiece>& pieces) const
{
    const Vector2 center = Offset() * scale;
    const Vector2 half{std::abs(size_.x * scale.x) / 2, std::abs(size_.y * scale.y) / 2};
    const float radius = std::min(half.x, half.y);
    // With half sides of 0.5 and 1, the radius is 0.5 and `end` is (0, 0.5): the circles sit half
    // a unit above and below the center.
    const Vector2 end = half.x > half.y ? Vector2{half.x - radius, 0} : Vector2{0, half.y - radius};
    if (end == Vector2{}) {
        pieces.push_back({{center}, radius});
        return;
    }
    const Vector2 side = half.x > half.y ? Vector2{0, radius} : Vector2{radius, 0};
    pieces.push_back({{center - end - side, center + end - side, center + end + side, center - end + side}});
    // Half of each circle lies on the rectangle and would weigh twice.
    pieces.push_back({{center - end}, radius, 0.5f});
    pieces.push_back({{center + end}, radius, 0.5f});
}

}  // namespace engine
