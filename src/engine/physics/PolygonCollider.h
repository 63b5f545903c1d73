/*
 * Keeps convex pieces handed over at construction and passes them on through Outline; they can be
 * read but not replaced, as there is no setter.
 */
#pragma once

#include "engine/physics/Collider.h"

namespace engine {

/// Any solid outline, given as convex pieces.
class PolygonCollider final : public Collider {
public:
    using Points = std::vector<Vector2>;

    PolygonCollider() = default;
    explicit PolygonCollider(std::vector<Points> pieces) : pieces_(std::move(pieces)) {}

    const std::vector<Points>& ConvexPieces() const { return pieces_; }

private:
    void Outline(Vector2 scale, std::vector<ShapePiece>& pieces) const override;

    std::vector<Points> pieces_;
};

}  // namespace engine
