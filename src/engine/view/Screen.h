#pragma once

#include "engine/base/Math.h"

namespace engine {

/// The picture that the player sees, in pixels. Screen points count from its lower left corner.
class Screen {
public:
    static int Width();
    static int Height();
    static float Aspect() { return float(Width()) / float(Height()); }
    static Vector2 Size() { return {float(Width()), float(Height())}; }
    static void SetSize(int width, int height);
};

}  // namespace engine
