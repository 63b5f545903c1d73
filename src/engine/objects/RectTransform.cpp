/*
 * Works out where an interface rectangle lies and how large it is from its anchors, pivot and size
 * delta, measured against the parent's rectangle. Derived values are not stored: a size is
 * calculated at each call, going up the tree for as long as anchors differ. A changed value marks
 * the owning object as moved, so that its world matrix and those of its children are rebuilt when
 * next read.
 */
#include "engine/objects/RectTransform.h"

#include <algorithm>

#include "engine/objects/SceneObject.h"

namespace engine {

Rect RectTransform::ParentRect() const
{
    const SceneObject* parent = object_.Parent();
    return parent && parent->Rect() ? parent->Rect()->LocalRect() : engine::Rect{};
}

Vector2 RectTransform::AnchorPoint() const
{
    const engine::Rect parent = ParentRect();
    // The pivot picks the point between differing anchors: in a parent from -100 to 100, anchors 0
    // and 1 with pivot 0.25 give -100 + 200 * 0.25 = -50.
    const Vector2 anchor = anchorMin_ + (anchorMax_ - anchorMin_) * pivot_;
    return parent.Min() + parent.Size() * anchor;
}

void RectTransform::Moved()
{
    object_.MarkMoved();
}

void RectTransform::SetAnchors(Vector2 min, Vector2 max)
{
    anchorMin_ = min;
    anchorMax_ = max;
    Moved();
}

void RectTransform::SetPivot(Vector2 pivot)
{
    pivot_ = pivot;
    Moved();
}

void RectTransform::SetAnchoredPosition(Vector2 position)
{
    if (position == anchoredPosition_)
        return;
    anchoredPosition_ = position;
    Moved();
}

void RectTransform::SetSizeDelta(Vector2 size)
{
    if (size == sizeDelta_)
        return;
    sizeDelta_ = size;
    Moved();
}

void RectTransform::SetOffsets(Vector2 min, Vector2 max)
{
    sizeDelta_ = max - min;
    // With pivot 0.5, offsets of 10 and -10 give a size delta of -20 and a position of 10 + 0.5 *
    // -20 = 0.
    anchoredPosition_ = min + pivot_ * sizeDelta_;
    Moved();
}

void RectTransform::Stretch(float margin)
{
    anchorMin_ = {0, 0};
    anchorMax_ = {1, 1};
    SetOffsets({margin, margin}, {-margin, -margin});
}

Vector2 RectTransform::Size() const
{
    if (anchorMin_ == anchorMax_)
        return sizeDelta_;
    return (anchorMax_ - anchorMin_) * ParentRect().Size() + sizeDelta_;
}

void RectTransform::SetSize(Vector2 size)
{
    // The bracket is the share that comes from the anchors: stretched over a parent 200 wide, a
    // wanted width of 150 stores -50.
    SetSizeDelta(size - (Size() - sizeDelta_));
}

Rect RectTransform::LocalRect() const
{
    const Vector2 size = Size();
    return {-pivot_.x * size.x, -pivot_.y * size.y, size.x, size.y};
}

std::array<Vector3, 4> RectTransform::WorldCorners() const
{
    const engine::Rect r = LocalRect();
    const Matrix4& world = object_.WorldMatrix();
    return {world.Point({r.x, r.y}), world.Point({r.x, r.YMax()}), world.Point({r.XMax(), r.YMax()}),
            world.Point({r.XMax(), r.y})};
}

Rect RectTransform::WorldBounds() const
{
    const auto corners = WorldCorners();
    Vector2 min = corners[0].XY(), max = min;
    for (const Vector3& corner : corners) {
        min = {std::min(min.x, corner.x), std::min(min.y, corner.y)};
        max = {std::max(max.x, corner.x), std::max(max.y, corner.y)};
    }
    return Rect::MinMax(min, max);
}

bool RectTransform::ContainsWorldPoint(Vector3 point) const
{
    // Tested in local space, so a turned element is hit by its real outline and not by its upright
    // bounds.
    return LocalRect().Contains(object_.ToLocal(point).XY());
}

}  // namespace engine
