/*
 * Turns a current vector or matrix into a new one, using settings held in the modifier's fields.
 * The `Kinds` tables pair modifier types with names, while the functions below do the arithmetic,
 * largely by handing it to the math and vector helpers. `Translate` joins the two families: it
 * takes the place out of a matrix, runs a vector modifier on it and multiplies the result back in.
 */
#include "foundation/modifiers/VectorMods.h"

#include "foundation/helpers/MathExtensions.h"
#include "foundation/helpers/VectorExtensions.h"

namespace Tamsel {

using engine::Vector2;
using VectorKind = engine::Kind<ValueModType<Vector2>::IMod>;
using MatrixKind = engine::Kind<ValueModType<engine::Matrix4>::IMod>;

template <>
std::span<const VectorKind> ValueModType<Vector2>::IMod::Kinds()
{
    using Mods = Vector2ValueMods;
    // Static storage keeps the returned span valid after the call. A new modifier needs its own
    // entry here to be part of the span.
    static constexpr VectorKind kKinds[] = {
        VectorKind::Of<Mods::ClampInRange>("ClampInRange"),
        VectorKind::Of<Mods::MapToDistance>("MapToDistance"),
        VectorKind::Of<Mods::MapValueToRange>("MapValueToRange"),
        VectorKind::Of<Mods::OffsetValue>("OffsetValue"),
        VectorKind::Of<Mods::PingPong>("PingPong"),
        VectorKind::Of<Mods::Random>("Random"),
        VectorKind::Of<Mods::SetRelativeToVector>("SetRelativeToVector"),
    };
    return kKinds;
}

template <>
std::span<const MatrixKind> ValueModType<engine::Matrix4>::IMod::Kinds()
{
    static constexpr MatrixKind kKinds[] = {MatrixKind::Of<MatrixMods::Translate>("Translate")};
    return kKinds;
}

Vector2 Vector2ValueMods::ClampInRange::ClampValue(Vector2 current)
{
    return {MathExtensions::ClampInRange(current.x, x), MathExtensions::ClampInRange(current.y, y)};
}

Vector2 Vector2ValueMods::MapToDistance::CompareValue(Vector2 current, const Vector2& comparer)
{
    // The direction runs from current to comparer, so the result lies on the far side. With
    // current (0, 0) and comparer (3, 4) the length is 5; if the clamp makes that 2, the result is
    // (4.2, 5.6).
    const Vector2 way = comparer - current;
    return comparer + way.Normalized() * MathExtensions::ClampInRange(way.Length(), distance);
}

Vector2 Vector2ValueMods::MapValueToRange::ClampValue(Vector2 current)
{
    return MathExtensions::MapInRange(current, initialRange, outputRange);
}

Vector2 Vector2ValueMods::PingPong::CalculateValue(Vector2 current)
{
    const auto swing = [this](FloatMods::Mods::PingPong* mod, float value) {
        if (!mod)
            return value;
        // The child's own offset is overwritten before each calculation, also for other holders of
        // the same shared modifier.
        mod->offset = offset;
        return mod->CalculateValue(value);
    };
    return {swing(X.get(), current.x), swing(Y.get(), current.y)};
}

Vector2 Vector2ValueMods::Random::CalculateValue(Vector2 current)
{
    return current + VectorExtensions::RandomRangeVector(RandomRangeValue);
}

Vector2 Vector2ValueMods::SetRelativeToVector::CompareValue(Vector2 current, const Vector2& comparer)
{
    return {LogicOperatorExtensions::OperateOnFloat(XOperator, current.x, comparer.x, 0.1f),
            LogicOperatorExtensions::OperateOnFloat(YOperator, current.y, comparer.y, 0.1f)};
}

engine::Matrix4 MatrixMods::Translate::CalculateValue(engine::Matrix4 current)
{
    if (!translation)
        return current;
    // Elements 12 and 13 hold the x and y of the matrix's place.
    const Vector2 place{current.m[12], current.m[13]};
    const Vector2 way = IModExtensions::GetValue<Vector2>(translation.get(), place, offset);
    // The modifier's result is a step on top of the existing matrix, not a replacement for its
    // place; z gets no step.
    return current * engine::Matrix4::Place({way.x, way.y, 0}, {}, {1, 1, 1});
}

}  // namespace Tamsel
