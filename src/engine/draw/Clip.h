#pragma once

// Only for the sources in this folder.

#include "engine/base/Math.h"

namespace engine {

/// A convex area with few corners, to cut pieces off.
struct ConvexArea {
    Vector2 points[12];
    int count = 0;

    /// Keeps what lies on the side of `edge` that `inside` points to.
    void Cut(Vector2 edge, Vector2 inside)
    {
        Vector2 kept[12];
        int keptCount = 0;
        for (int i = 0; i < count; ++i) {
            const Vector2 a = points[i], b = points[(i + 1) % count];
            const float depthA = Dot(a - edge, inside), depthB = Dot(b - edge, inside);
            if (depthA >= 0 && keptCount < 12)
                kept[keptCount++] = a;
            if ((depthA > 0 && depthB < 0) || (depthA < 0 && depthB > 0))
                if (keptCount < 12)
                    kept[keptCount++] = a + (b - a) * (depthA / (depthA - depthB));
        }
        count = keptCount;
        std::copy_n(kept, keptCount, points);
    }
};

}  // namespace engine
