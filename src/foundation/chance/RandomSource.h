#pragma once

#include <cstdint>
#include <random>

namespace Tamsel {

/// A generator of chance that gives the same numbers for the same seed on every device.
class RandomSource {
public:
    RandomSource() : RandomSource(static_cast<std::int32_t>(std::random_device{}())) {}
    explicit RandomSource(std::int32_t seed) : engine_(static_cast<std::uint32_t>(seed)) {}

    /// From 0, never 1.
    double NextDouble()
    {
        const std::uint64_t high = engine_(), low = engine_();
        return static_cast<double>((high << 32 | low) >> 11) * 0x1p-53;
    }
    /// Never `to` itself, unless both are equal. One draw, whatever the range.
    int Next(int from, int to)
    {
        const double range = static_cast<double>(to) - from;
        const auto offset = range > 0 ? static_cast<std::int64_t>(NextDouble() * range) : (NextDouble(), 0);
        return static_cast<int>(from + offset);
    }
    int Next(int to) { return Next(0, to); }

private:
    std::mt19937 engine_;
};

}  // namespace Tamsel
