#include "engine/physics/PolygonCollider.h"

namespace engine {

void PolygonCollider::SetConvexPieces(std::vector<Points> pieces)
{
    pieces_ = std::move(pieces);
    Reshape();
}

void PolygonCollider::Outline(Vector2 scale, std::vector<ShapePiece>& pieces) const
{
    for (const Points& points : pieces_) {
        ShapePiece& piece = pieces.emplace_back();
        for (const Vector2 point : points)
            piece.points.push_back((point + Offset()) * scale);
    }
}

}  // namespace engine
