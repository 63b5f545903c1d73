/*
 * Turns a letter's coverage bitmap into a distance field of half its resolution. It walks over the
 * cells between pixel centers, finds the edge in each as short segments, and lets every segment
 * lower the squared distances of the field pixels near it. A last pass takes the roots and adds
 * the sign, which comes from the coverage itself and not from the direction of the segments.
 */
#include "engine/text/DistanceField.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Math.h"

namespace engine {

DistanceField DistanceField::FromCoverage(const std::uint8_t* coverage, int width, int height, int pitch)
{
    DistanceField field;
    // Rounded up, so that an odd last column counts: 5 pixels give 3 + 16 = 19.
    field.width = (width + 1) / 2 + 2 * kSpread;
    field.height = (height + 1) / 2 + 2 * kSpread;
    // Squares of distances, starting at the limit of 64. Where no edge comes near, the value ends
    // at 0 outside and 255 inside.
    std::vector<float> nearest(std::size_t(field.width) * field.height, float(kSpread * kSpread));

    // Zero means half covered. Everything beyond the bitmap is empty, which closes the edge of
    // letters that touch the border.
    const auto at = [&](int x, int y) {
        return x >= 0 && y >= 0 && x < width && y < height ? float(coverage[std::ptrdiff_t(y) * pitch + x]) - 127.5f
                                                           : -127.5f;
    };
    const auto addEdge = [&](Vector2 a, Vector2 b) {
        const Vector2 along = b - a;
        // A segment without length acts as a point, without a division by zero.
        const float lengthSquared = along.LengthSquared(), perLength = lengthSquared > 0 ? 1 / lengthSquared : 0;
        const int left = std::max(int(std::min(a.x, b.x)) - kSpread, 0);
        const int right = std::min(int(std::max(a.x, b.x)) + kSpread + 1, field.width);
        const int top = std::max(int(std::min(a.y, b.y)) - kSpread, 0);
        const int bottom = std::min(int(std::max(a.y, b.y)) + kSpread + 1, field.height);
        for (int y = top; y < bottom; ++y) {
            float* row = &nearest[std::size_t(y) * field.width];
            const float fromY = float(y) + 0.5f - a.y;
            for (int x = left; x < right; ++x) {
                const float fromX = float(x) + 0.5f - a.x;
                const float t = std::min(std::max((fromX * along.x + fromY * along.y) * perLength, 0.0f), 1.0f);
                const float dx = fromX - along.x * t, dy = fromY - along.y * t;
                row[x] = std::min(row[x], dx * dx + dy * dy);
            }
        }
    };

    // The edge runs where the coverage, seen as a slope between the centers of the pixels, crosses one half.
    for (int y = -1; y < height; ++y) {
        for (int x = -1; x < width; ++x) {
            const float corners[] = {at(x, y), at(x + 1, y), at(x + 1, y + 1), at(x, y + 1)};
            Vector2 crossings[4];
            int count = 0;
            constexpr Vector2 places[] = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};
            for (int i = 0; i < 4; ++i) {
                const float a = corners[i], b = corners[(i + 1) % 4];
                if ((a > 0) == (b > 0))
                    continue;
                // The signs differ, so a - b is never zero. Coverage 255 beside 102 gives 127.5 /
                // 153, a crossing at 0.83 of the way.
                const Vector2 place = Lerp(places[i], places[(i + 1) % 4], a / (a - b));
                crossings[count++] =
                    (place + Vector2{float(x) + 0.5f, float(y) + 0.5f}) / 2 + Vector2{kSpread, kSpread};
            }
            // Going round a cell, the sign changes 0, 2 or 4 times, so crossings always pair up.
            for (int i = 0; i + 1 < count; i += 2)
                addEdge(crossings[i], crossings[i + 1]);
        }
    }

    field.values.resize(nearest.size());
    for (int y = 0; y < field.height; ++y) {
        for (int x = 0; x < field.width; ++x) {
            const int sourceX = (x - kSpread) * 2, sourceY = (y - kSpread) * 2;
            const bool isInside = at(sourceX, sourceY) + at(sourceX + 1, sourceY) + at(sourceX, sourceY + 1) +
                                      at(sourceX + 1, sourceY + 1) >
                                  0;
            const std::size_t i = std::size_t(y) * field.width + x;
            const float distance = std::sqrt(nearest[i]) * (isInside ? 16 : -16);
            field.values[i] = std::uint8_t(std::clamp(128 + distance + 0.5f, 0.0f, 255.0f));
        }
    }
    return field;
}

}  // namespace engine
