#pragma once

#include <optional>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

enum class WindowMode { Windowed, Fullscreen, Borderless };

/// What a screen can be set to.
struct ScreenResolution {
    int width = 0, height = 0;
    float rate = 0;  ///< pictures per second
    bool operator==(const ScreenResolution&) const = default;
};

/// The picture that the player sees, in pixels. Screen points count from its lower left corner.
class Screen {
public:
    static int Width();
    static int Height();
    static float Aspect() { return float(Width()) / float(Height()); }
    static Vector2 Size() { return {float(Width()), float(Height())}; }
    static void SetSize(int width, int height);

    /// Empty where the window is all there is, as on a phone. Told by whoever owns the window.
    static const std::vector<ScreenResolution>& Resolutions();
    static void SetResolutions(std::vector<ScreenResolution> resolutions);

    struct Wish {
        ScreenResolution resolution;
        WindowMode mode = WindowMode::Windowed;
    };
    /// Asks for another window. Whoever owns it takes the last wish after the frame.
    static void Request(const Wish& wish);
    static std::optional<Wish> TakeRequest();
};

}  // namespace engine
