/*
 * Declares a collider that holds just its full, unscaled side lengths; scale comes in when
 * `Outline` works out the corners.
 */
#pragma once

#include "engine/physics/Collider.h"

namespace engine {

/// A rectangle around the offset.
class BoxCollider final : public Collider {
public:
    explicit BoxCollider(Vector2 size = {1, 1}) : size_(size) {}

    Vector2 Size() const { return size_; }
    void SetSize(Vector2 size);

private:
    void Outline(Vector2 scale, std::vector<ShapePiece>& pieces) const override;

    Vector2 size_;
};

}  // namespace engine
