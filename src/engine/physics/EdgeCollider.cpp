/*
 * Makes a separate two-point piece of each pair of successive points; fewer than two points give
 * none.
 */
#include "engine/physics/EdgeCollider.h"

namespace engine {

void EdgeCollider::SetPoints(std::vector<Vector2> points, bool closed)
{
    points_ = std::move(points);
    closed_ = closed;
    Reshape();
}

void EdgeCollider::Outline(Vector2 scale, std::vector<ShapePiece>& pieces) const
{
    const auto add = [&](Vector2 from, Vector2 to) {
        pieces.push_back({{(from + Offset()) * scale, (to + Offset()) * scale}});
    };
    for (std::size_t i = 1; i < points_.size(); ++i)
        add(points_[i - 1], points_[i]);
    // Two points are joined already; closing them would lay a second line over the first.
    if (closed_ && points_.size() > 2)
        add(points_.back(), points_.front());
}

}  // namespace engine
