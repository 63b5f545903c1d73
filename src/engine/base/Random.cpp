/*
 * One 64-bit state feeds every draw, so a result depends on the seed and on how many draws came
 * before.
 */
#include "engine/base/Random.h"

namespace engine {

namespace {

std::uint64_t state = 0x853c49e6748fea9b;

std::uint32_t Next()
{
    // A multiplicative generator whose best bits are mixed into the answer.
    state = state * 6364136223846793005u + 1442695040888963407u;
    const std::uint64_t mixed = (state >> 22 ^ state) >> (22 + (state >> 61));
    return std::uint32_t(mixed);
}

}  // namespace

void Sparkle::Seed(std::uint32_t seed)
{
    state = seed * 0x9e3779b97f4a7c15u + 1;
    Next();
}

float Sparkle::RandomFloat(float from, float to)
{
    return from + (to - from) * float(Next() >> 8) * 0x1p-24f;
}

int Sparkle::RandomInt(int from, int to)
{
    // The top half of the product is the offset: for 2 to 5, a draw of 0x80000000 gives 2 + 1 = 3.
    return to <= from ? from : from + int(std::uint64_t(Next()) * std::uint64_t(std::int64_t(to) - from) >> 32);
}

}  // namespace engine
