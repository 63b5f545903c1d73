/*
 * A 32-bit xorshift generator: floats and bounded integers are each derived from exactly one draw,
 * so the order of calls decides every later result.
 */
#include "game/run/RunRandom.h"

#include <bit>

namespace Scrumble {

namespace {

std::uint32_t Step(std::uint32_t s)
{
    s ^= s << 13;
    s ^= s >> 17;
    s ^= s << 5;
    return s;
}

/// 0 steps to itself for ever, and every draw would be the same.
std::uint32_t Movable(std::uint32_t state)
{
    return state != 0 ? state : 1;
}

}  // namespace

void RunRandom::Seed(std::uint32_t seed)
{
    state = Step(Movable(seed));
}

std::uint32_t RunRandom::Next()
{
    const std::uint32_t drawn = Movable(state);
    state = Step(drawn);
    return drawn;
}

float RunRandom::Value()
{
    // The upper 23 bits fill the mantissa of a float from 1 to just under 2: 0x80000000 gives 1.5
    // - 1 = 0.5.
    return std::bit_cast<float>(0x3F800000u | Next() >> 9) - 1;
}

int RunRandom::Int(int min, int max)
{
    const std::uint64_t range = std::uint32_t(max) - std::uint32_t(min);
    // Takes the upper half of a 64-bit product: for Int(0, 3), a draw of 0x80000000 gives 1.5, cut
    // to 1.
    return int(std::uint32_t(min) + std::uint32_t(Next() * range >> 32));
}

float RunRandom::Float(float min, float max)
{
    return (max - min) * Value() + min;
}

}  // namespace Scrumble
