/*
 * Implements the float and int modifiers and lists the kinds that data can name. `IModExtensions`
 * drives them: `GetValueWithArgs` first runs `Update`, then passes on an argument, calculates, and
 * lets an index comparison work on the original input. Several modifiers keep state between
 * evaluations, such as a start time, a drawn number or a moving offset. Owners that share an
 * instance therefore share its progress.
 */
#include "foundation/modifiers/FloatMods.h"

#include <cmath>

#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "foundation/helpers/MathExtensions.h"
#include "foundation/helpers/VectorExtensions.h"

namespace Tamsel {

using FloatKind = engine::Kind<ValueModType<float>::IMod>;
using IntKind = engine::Kind<ValueModType<int>::IMod>;

template <>
std::span<const FloatKind> ValueModType<float>::IMod::Kinds()
{
    using Mods = FloatMods::Mods;
    // A new modifier must be entered here before data can name it. `FloatMods` is itself a kind,
    // so containers can be nested; the busy flag in `ModContainer` stops one that contains itself.
    static constexpr FloatKind kKinds[] = {
        FloatKind::Of<Mods::AddOverTime>("AddOverTime"),
        FloatKind::Of<Mods::AddPerSecond>("AddPerSecond"),
        FloatKind::Of<Mods::InvertValue>("InvertValue"),
        FloatKind::Of<Mods::MapValueToRange>("MapValueToRange"),
        FloatKind::Of<Mods::OffsetPerIndex>("OffsetPerIndex"),
        FloatKind::Of<Mods::OffsetValue>("OffsetValue"),
        FloatKind::Of<Mods::OneMinusValue>("OneMinusValue"),
        FloatKind::Of<Mods::PingPong>("PingPong"),
        FloatKind::Of<Mods::RandomisedValue>("RandomisedValue"),
        FloatKind::Of<Mods::UpdatingOffset>("UpdatingOffset"),
        FloatKind::Of<FloatMods>("FloatMods"),
    };
    return kKinds;
}

template <>
std::span<const IntKind> ValueModType<int>::IMod::Kinds()
{
    static constexpr IntKind kKinds[] = {IntKind::Of<IntMods::Mods::RandomInt>("RandomInt")};
    return kKinds;
}

float FloatMods::Mods::AddOverTime::CalculateValue(float current)
{
    const double now = engine::Time::Now();
    // A negative start means that it has not been evaluated yet. The start is never reset, so an
    // instance runs once.
    if (start_ < 0)
        start_ = now;
    // The share doesn't depend on frame length: a duration of 4 and a total of 8 add 2 at each
    // evaluation for 4 seconds. With a duration of 0 the condition fails at once, and nothing is
    // divided by zero.
    return now < start_ + duration ? current + totalValueAdded / duration : current;
}

void FloatMods::Mods::AddOverTime::Describe(engine::Fields& f)
{
    f("duration", duration)("totalValueAdded", totalValueAdded);
}

float FloatMods::Mods::AddPerSecond::CalculateValue(float current)
{
    // The rate divides, so it must not be 0. With a rate of 2, an added value of 3 and a frame of
    // 0.02 s, this adds 3 * (0.5 * 0.02) = 0.03. The sum grows only if the owner feeds the result
    // back in.
    return current + valueAdded * (1 / ratePerSecond * engine::Time::Delta());
}

void FloatMods::Mods::AddPerSecond::Describe(engine::Fields& f)
{
    f("ratePerSecond", ratePerSecond)("valueAdded", valueAdded);
}

float FloatMods::Mods::MapValueToRange::ClampValue(float current)
{
    return MathExtensions::MapInRange(current, initialRange, outputRange);
}

void FloatMods::Mods::MapValueToRange::Describe(engine::Fields& f)
{
    f("initialRange", initialRange)("outputRange", outputRange);
}

bool FloatMods::Mods::OffsetPerIndex::Accepts(const ValueArgs::IArgs& comparer) const
{
    return dynamic_cast<const ValueArgs::IIndexArgs*>(&comparer) != nullptr;
}

float FloatMods::Mods::OffsetPerIndex::CompareValue(float current, const ValueArgs::IArgs& comparer)
{
    // The cast of a reference throws on a wrong type, so `Accepts` has to be asked first, as
    // `GetValueWithArgs` does.
    const auto& args = dynamic_cast<const ValueArgs::IIndexArgs&>(comparer);
    // For a current value of 2, an initial offset of 1, 0.5 per index and index 3, this is (1 + 2)
    // + 1.5 = 4.5.
    return (initialOffset + current) + offsetPerIndex * float(args.Index());
}

void FloatMods::Mods::OffsetPerIndex::Describe(engine::Fields& f)
{
    f("initialOffset", initialOffset)("offsetPerIndex", offsetPerIndex);
}

float FloatMods::Mods::PingPong::CalculateValue(float current)
{
    const auto phase = float(std::sin(engine::Time::Now() * speed + offset));
    // The sine runs from -1 to 1; adding 1 and halving makes it a share from 0 to 1 of the range's
    // size. A sine of 0 lies in the middle.
    value = range.x + VectorExtensions::Size(range) * ((phase + 1) * 0.5f);
    return value + current;
}

void FloatMods::Mods::PingPong::Describe(engine::Fields& f)
{
    f("range", range)("speed", speed)("offset", offset);
}

float FloatMods::Mods::RandomisedValue::Init(float value)
{
    // `CalculateValue` returns this draw until the next `Init`, whatever value comes in, and 0
    // before the first one. The argument only passes through.
    randomValue_ = VectorExtensions::RandomRangeValue(range);
    return value;
}

void FloatMods::Mods::UpdatingOffset::Setup(float newOffset, float newVelocity, engine::Vector2 newRange)
{
    offset = newOffset;
    velocity = newVelocity;
    range = newRange;
}

void FloatMods::Mods::UpdatingOffset::Update()
{
    // A step is taken per call, not per second. As the update precedes the calculation, the first
    // evaluation already includes one step.
    offset = MathExtensions::ClampInRange(offset + velocity, range);
}

void FloatMods::Mods::UpdatingOffset::Describe(engine::Fields& f)
{
    f("offset", offset)("range", range)("velocity", velocity);
}

int IntMods::Mods::RandomInt::CalculateValue(int current)
{
    // Draws again at each evaluation, so two calls with the same input can differ.
    return current + VectorExtensions::RandomRangeValue(range);
}

void IntMods::Mods::RandomInt::Describe(engine::Fields& f)
{
    f("min", range.x)("max", range.y);
}

}  // namespace Tamsel
