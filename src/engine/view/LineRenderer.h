#pragma once

#include <vector>

#include "engine/view/Visual.h"

namespace engine {

/// A line through points in the object's own space, with smooth edges and round corners.
class LineRenderer : public Visual {
public:
    std::vector<Vector2> points;
    float width = 0.05f;
    Color color;
    bool closed = false;
    int sortingLayer = 0;
    int sortingOrder = 0;
    /// Above 0 the line is dashed: lengths of a dash and of the gap after it, moved along by `dashOffset`.
    float dash = 0, gap = 0, dashOffset = 0;

    void Draw(const ViewContext& context) override;
};

}  // namespace engine
