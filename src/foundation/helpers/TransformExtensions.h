#pragma once

#include <span>

#include "engine/objects/SceneObject.h"

namespace Tamsel {

class TransformExtensions {
public:
    /// The point at a fraction of the length of the way from object to object. Those that have gone are left out.
    static engine::Vector3 PositionOnPath(std::span<const engine::Ref<engine::SceneObject>> points, float t);
    /// Whether b is anywhere below the parent of a, or that parent itself.
    static bool IsSiblingOf(const engine::SceneObject& a, const engine::SceneObject& b);
    /// On the border of an element, from its centre in a direction; in the element's own space.
    static engine::Vector3 GetPointOnRectEdge(const engine::RectTransform& rect, engine::Vector2 direction);
};

}  // namespace Tamsel
