#pragma once

#include <span>

#include "engine/base/Math.h"

namespace engine {
class Camera;
class Canvas;
class RectTransform;
}  // namespace engine

namespace Tamsel {

/// Rectangles, of themselves and of interface elements.
class RectExtensions {
public:
    using Vector2 = engine::Vector2;
    using Rect = engine::Rect;

    /// The nearest canvas on the element or above it; null when there is none.
    static engine::Canvas* GetCanvas(const engine::RectTransform& element);
    /// In pixels, for elements whose anchors span the whole screen or nothing.
    static float GetWidth(const engine::RectTransform& element);
    static float GetHeight(const engine::RectTransform& element);
    static Vector2 RealSize(const engine::RectTransform& element);  ///< the height first, then the width

    /// The upright rectangle around its corners, in the world or in the space of its parent.
    static Rect GetWorldRect(const engine::RectTransform& element);
    static Rect GetLocalRect(const engine::RectTransform& element);
    static bool IsFullyContained(const engine::RectTransform& child, const engine::RectTransform& parent);

    /// Of `many` equal slices, `length` ones from `start` on: from below upwards (V), or from the left (H).
    static Rect SplitRectV(Rect rect, int many, int start, int length);
    static Rect SplitRectH(Rect rect, int many, int start, int length);
    /// Cuts a strip off the left (H) or lower (V) edge; a negative range cuts it off the other edge. 0 cuts nothing off
    /// and gives everything.
    static Rect SnipRectH(Rect rect, float range, Rect* rest = nullptr);
    static Rect SnipRectV(Rect rect, float range, Rect* rest = nullptr);

    /// Of the points of a grid, the one farthest from all others, or one of them by chance. The centre when the margin
    /// leaves no room.
    static Vector2 FindSeparatedPoint(Rect bounds, std::span<const Vector2> existing, float& bestDistance,
                                      float step = 10, float edgeBuffer = 0);
    /// The nearest point on the border, also from within.
    static Vector2 ClosestEdgePoint(Rect box, Vector2 point);
    static Vector2 Clamp(Vector2 point, Rect rect);
};

}  // namespace Tamsel
