#pragma once

#include <compare>
#include <cstdint>
#include <string>

#include "engine/view/Screen.h"

namespace Tamsel {

/// Pictures per second, as a fraction: 60000 / 1001 is a common one. One over 0 isn't a rate at all, and comes after
/// all others.
struct RefreshRate {
    std::uint32_t numerator = 0, denominator = 0;

    double value() const { return double(numerator) / denominator; }
    std::string ToString() const;

    bool operator==(const RefreshRate& other) const { return CompareTo(other) == 0; }
    std::strong_ordering operator<=>(const RefreshRate& other) const { return CompareTo(other) <=> 0; }
    int CompareTo(const RefreshRate& other) const;
};

/// A size of the screen with its rate.
struct Resolution {
    int Width = 0, Height = 0;
    RefreshRate RefreshRateRatio;

    std::string ToString() const;
    engine::ScreenResolution ToEngineResolution() const { return {Width, Height, float(RefreshRateRatio.value())}; }
};

}  // namespace Tamsel
