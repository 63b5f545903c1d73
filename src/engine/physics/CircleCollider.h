#pragma once

#include "engine/physics/Collider.h"

namespace engine {

/// A circle. Scaled unevenly, it stays one and takes the larger side.
class CircleCollider final : public Collider {
public:
    explicit CircleCollider(float radius = 0.5f) : radius_(radius) {}

    float Radius() const { return radius_; }
    void SetRadius(float radius);

private:
    void Outline(Vector2 scale, std::vector<ShapePiece>& pieces) const override;

    float radius_;
};

}  // namespace engine
