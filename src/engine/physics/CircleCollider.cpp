/*
 * Gives one round piece: the offset follows both scales, the radius the larger magnitude, so a
 * scale of (-3, 2) triples it.
 */
#include "engine/physics/CircleCollider.h"

#include <algorithm>
#include <cmath>

namespace engine {

void CircleCollider::SetRadius(float radius)
{
    if (radius == radius_)
        return;
    radius_ = radius;
    Reshape();
}

void CircleCollider::Outline(Vector2 scale, std::vector<ShapePiece>& pieces) const
{
    pieces.push_back({{Offset() * scale}, radius_ * std::max(std::abs(scale.x), std::abs(scale.y))});
}

}  // namespace engine
