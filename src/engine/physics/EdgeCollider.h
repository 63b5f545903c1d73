#pragma once

#include "engine/physics/Collider.h"

namespace engine {

/// A line through some points, solid from both sides, with nothing inside: a ground or the wall of a pit.
class EdgeCollider final : public Collider {
public:
    EdgeCollider() = default;
    explicit EdgeCollider(std::vector<Vector2> points, bool closed = false)
        : points_(std::move(points)), closed_(closed)
    {
    }

    const std::vector<Vector2>& Points() const { return points_; }
    void SetPoints(std::vector<Vector2> points, bool closed = false);

private:
    void Outline(Vector2 scale, std::vector<ShapePiece>& pieces) const override;

    std::vector<Vector2> points_;
    bool closed_ = false;
};

}  // namespace engine
