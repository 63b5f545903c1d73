/*
 * Turns the stored convex pieces into outline pieces, shifting each point by the offset before
 * scaling it.
 */
#include "engine/physics/PolygonCollider.h"

namespace engine {

void PolygonCollider::Outline(Vector2 scale, std::vector<ShapePiece>& pieces) const
{
    for (const Points& points : pieces_) {
        ShapePiece& piece = pieces.emplace_back();
        for (const Vector2 point : points)
            piece.points.push_back((point + Offset()) * scale);
    }
}

}  // namespace engine
