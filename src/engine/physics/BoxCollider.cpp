/*
 * Turns the size and the inherited offset into a single four-cornered piece, and has the shape
 * rebuilt only when the size really changes.
 */
#include "engine/physics/BoxCollider.h"

namespace engine {

void BoxCollider::SetSize(Vector2 size)
{
    if (size == size_)
        return;
    size_ = size;
    Reshape();
}

void BoxCollider::Outline(Vector2 scale, std::vector<ShapePiece>& pieces) const
{
    const Vector2 center = Offset() * scale;
    const Vector2 half = size_ * scale / 2;
    const Vector2 across{half.x, -half.y};
    pieces.push_back({{center - half, center + across, center + half, center - across}});
}

}  // namespace engine
