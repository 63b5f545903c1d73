#pragma once

#include <cstdint>
#include <vector>

namespace engine {

/// How far each pixel is from the edge of a drawn letter: 128 at the edge, 16 more for each pixel inwards, 16 less
/// outwards, up to 8 pixels. It has half the letter's resolution, and 8 pixels more on each side.
struct DistanceField {
    static constexpr int kSpread = 8;

    int width = 0, height = 0;
    std::vector<std::uint8_t> values;

    /// `coverage` holds 0 for empty and 255 for full pixels; rows lie `pitch` bytes apart.
    static DistanceField FromCoverage(const std::uint8_t* coverage, int width, int height, int pitch);
};

}  // namespace engine
