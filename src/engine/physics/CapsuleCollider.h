#pragma once

#include "engine/physics/Collider.h"

namespace engine {

/// A rectangle with two round ends, along its longer side.
class CapsuleCollider final : public Collider {
public:
    explicit CapsuleCollider(Vector2 size = {1, 2}) : size_(size) {}

    Vector2 Size() const { return size_; }
    void SetSize(Vector2 size);

private:
    void Outline(Vector2 scale, std::vector<ShapePiece>& pieces) const override;

    Vector2 size_;
};

}  // namespace engine
