/*
 * Formats rates and resolutions as text and compares rates as exact fractions.
 */
#include "look/camera/Resolution.h"

#include <fmt/core.h>

namespace Tamsel {

std::string RefreshRate::ToString() const
{
    return fmt::format("{}", value());
}

int RefreshRate::CompareTo(const RefreshRate& other) const
{
    // A rate over 0 comes last, and two of them are equal.
    if (denominator == 0 || other.denominator == 0)
        return int(denominator == 0) - int(other.denominator == 0);
    // Multiplying crosswise in 64 bits can't overflow and makes 60/1 equal to 120/2.
    const std::uint64_t a = std::uint64_t(numerator) * other.denominator;
    const std::uint64_t b = std::uint64_t(other.numerator) * denominator;
    return int(a > b) - int(a < b);
}

std::string Resolution::ToString() const
{
    return fmt::format("{} x {} @ {}Hz", Width, Height, RefreshRateRatio.ToString());
}

}  // namespace Tamsel
