#pragma once

#include <cstdint>

namespace Scrumble {

/// The chance of a run: the same seed always plays out the same way. Each draw answers from the state and then moves it
/// on by one step.
struct RunRandom {
    std::uint32_t state = 1;

    /// Starts one step after the seed. A seed of 0 would never move, so it counts as another one.
    void Seed(std::uint32_t seed);
    std::uint32_t Next();
    float Value();              ///< 0 to 1, never 1
    int Int(int min, int max);  ///< never `max`, unless both are equal
    float Float(float min, float max);
};

}  // namespace Scrumble
