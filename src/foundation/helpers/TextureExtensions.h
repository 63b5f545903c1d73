#pragma once

#include "engine/draw/Picture.h"

namespace Tamsel {

/// Writes numbers into a picture, in letters of 3 x 5 pixels. What lies outside is left out.
class TextureExtensions {
public:
    static constexpr engine::Color EmptyPixel{0.804f, 0.804f, 0.804f, 0.804f};

    /// The upper left corner of the digit is at x, y, counted from the upper left corner of the picture.
    static void DrawDigit(engine::Picture& picture, int digit, int x, int y, engine::Color color);
    static void DrawNumber(engine::Picture& picture, int number, int x, int y, engine::Color color);
};

}  // namespace Tamsel
