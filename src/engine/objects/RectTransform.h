#pragma once

#include <array>

#include "engine/base/Math.h"

namespace engine {

class SceneObject;

/// The rectangle of an interface element, placed relative to the rectangle of its parent.
///
/// The object's own position is its pivot. Each edge hangs on an anchor, given as a fraction of the parent: with equal
/// anchors `sizeDelta` is the size, otherwise it is what is added to the stretch between them.
class RectTransform {
public:
    explicit RectTransform(SceneObject& object) : object_(object) {}

    Vector2 AnchorMin() const { return anchorMin_; }
    Vector2 AnchorMax() const { return anchorMax_; }
    Vector2 Pivot() const { return pivot_; }
    /// Where the pivot is, seen from the anchors.
    Vector2 AnchoredPosition() const { return anchoredPosition_; }
    Vector2 SizeDelta() const { return sizeDelta_; }
    /// From the anchors to the lower left and the upper right corner.
    Vector2 OffsetMin() const { return anchoredPosition_ - pivot_ * sizeDelta_; }
    Vector2 OffsetMax() const { return anchoredPosition_ + (Vector2{1, 1} - pivot_) * sizeDelta_; }

    void SetAnchors(Vector2 min, Vector2 max);
    void SetAnchors(Vector2 both) { SetAnchors(both, both); }
    void SetPivot(Vector2 pivot);
    void SetAnchoredPosition(Vector2 position);
    void SetSizeDelta(Vector2 size);
    void SetOffsets(Vector2 min, Vector2 max);
    /// Fills the parent, less a margin.
    void Stretch(float margin = 0);

    Vector2 Size() const;
    float Width() const { return Size().x; }
    float Height() const { return Size().y; }
    /// Gives it this size, whatever the anchors.
    void SetSize(Vector2 size);
    void SetWidth(float width) { SetSize({width, Size().y}); }
    void SetHeight(float height) { SetSize({Size().x, height}); }

    /// In the object's own space; the pivot is at 0, 0.
    Rect LocalRect() const;
    /// Lower left, upper left, upper right, lower right.
    std::array<Vector3, 4> WorldCorners() const;
    /// The upright rectangle around these.
    Rect WorldBounds() const;
    bool ContainsWorldPoint(Vector3 point) const;

    SceneObject& Object() const { return object_; }

private:
    friend class SceneObject;

    Rect ParentRect() const;
    Vector2 AnchorPoint() const;
    void Moved();

    SceneObject& object_;
    Vector2 anchorMin_{0.5f, 0.5f}, anchorMax_{0.5f, 0.5f};
    Vector2 pivot_{0.5f, 0.5f};
    Vector2 anchoredPosition_;
    Vector2 sizeDelta_{100, 100};
};

}  // namespace engine
