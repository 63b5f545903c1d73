/*
 * Holds two whole numbers, zero by default, that compare by value.
 */
#pragma once

namespace Tamsel {

struct Vector2Int {
    int x = 0, y = 0;
    constexpr bool operator==(const Vector2Int&) const = default;
};

}  // namespace Tamsel
