#pragma once

#include <cstdint>

namespace engine {

/// Chance that no saved run repeats: sparkle, jitter, which bark is heard, and picks from lists. Other choices that the
/// player's run depends on have a generator of their own, which is saved with it.
class Sparkle {
public:
    static void Seed(std::uint32_t seed);
    static float RandomFloat(float from, float to);
    static int RandomInt(int from, int to);  ///< never `to` itself, unless both are equal
    static float RandomValue() { return RandomFloat(0, 1); }
};

}  // namespace engine
