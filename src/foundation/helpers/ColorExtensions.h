#pragma once

#include <vector>

#include "engine/base/Math.h"

namespace Tamsel {

class ColorExtensions {
public:
    using Color = engine::Color;

    /// So many colours of a gradient, its ends among them. The gradient is called with 0 to 1.
    template <class Gradient>
    static std::vector<Color> EvaluateToList(const Gradient& gradient, int count)
    {
        std::vector<Color> colours;
        for (int i = 0; i < count; ++i)
            colours.push_back(gradient(count > 1 ? float(i) / float(count - 1) : 0.0f));
        return colours;
    }
    static float Sum(Color c) { return c.r + c.g + c.b; }
    static float Ratio(Color c) { return Sum(c) / 3; }
    /// But for what is lost in calculating.
    static bool EqualRGBA(Color a, Color b);
    /// The same on a screen.
    static bool EqualByteValue(Color a, Color b);
    /// Eases towards another colour, from frame to frame. The alpha stays.
    static Color SmoothDamp(Color color, Color to, engine::Vector3& velocity, float smoothTime);
};

}  // namespace Tamsel
