/*
 * Draws digits from a small built-in font straight into the pixels of a picture. DrawNumber splits
 * a number into its decimal characters and hands them to DrawDigit from left to right.
 */
#include "foundation/helpers/TextureExtensions.h"

#include <string>

namespace Tamsel {

namespace {

// One string for each digit, row by row with three cells to a row; only cells of '1' are painted,
// the others leave the picture as it was.
constexpr const char* kFont[] = {
    "111101101101111", "010110010010111", "111001111100111", "111001011001111", "101101111001001",
    "111100111001111", "111100111101111", "111001010010010", "111101111101111", "111101111001111",
};

}  // namespace

void TextureExtensions::DrawDigit(engine::Picture& picture, int digit, int x, int y, engine::Color color)
{
    if (digit < 0 || digit > 9)
        return;
    const engine::Picture pixel(1, 1, color);
    for (int cell = 0; cell < 15; ++cell) {
        const int px = x + cell % 3, py = y + cell / 3;
        if (kFont[digit][cell] == '1' && px >= 0 && py >= 0 && px < picture.width && py < picture.height)
            std::copy_n(pixel.At(0, 0), 4, picture.At(px, py));
    }
}

void TextureExtensions::DrawNumber(engine::Picture& picture, int number, int x, int y, engine::Color color)
{
    for (const char letter : std::to_string(number)) {
        DrawDigit(picture, letter - '0', x, y, color);
        // Three pixels of digit and one of gap.
        x += 4;
    }
}

}  // namespace Tamsel
