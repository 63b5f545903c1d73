/*
 * Holds the settings of modifiers for 2D vectors and 4x4 matrices, and lists them by name through
 * `Describe`. The base they derive from decides which function they fill in: one for clamping, one
 * for comparing with a second vector, or one for plain calculation. Those that also take a float
 * store it in `Update` and use it in the next calculation, so `Update` has to come first for a new
 * value to count.
 */
#pragma once

#include "engine/base/Math.h"
#include "foundation/modifiers/FloatMods.h"
#include "foundation/modifiers/LogicOperators.h"

namespace Tamsel {

using VectorMod = std::shared_ptr<ValueModType<engine::Vector2>::IMod>;

/// Modifiers of places and directions.
struct Vector2ValueMods : ValueModType<engine::Vector2> {
    using Vector2 = engine::Vector2;
    using Vector4 = engine::Vector4;

    struct ClampInRange final : IClamp {
        // Each vector is the range of one axis, not a corner of a box: `x` limits current.x and
        // `y` limits current.y, by default from -1 to 1.
        Vector2 x{-1, 1}, y{-1, 1};

        Vector2 ClampValue(Vector2 current) override;
        void Describe(engine::Fields& f) override { f("x", x)("y", y); }
    };

    /// Beyond the other one, as far as the range allows.
    struct MapToDistance final : ISimpleComparison<Vector2> {
        // A range for the length of the way between the two vectors, not a step along x and y.
        Vector2 distance;

        Vector2 CompareValue(Vector2 current, const Vector2& comparer) override;
        void Describe(engine::Fields& f) override { f("distance", distance); }
    };

    struct MapValueToRange final : IClamp {
        Vector4 initialRange, outputRange;  ///< the low ends, then the high ones

        Vector2 ClampValue(Vector2 current) override;
        void Describe(engine::Fields& f) override { f("initialRange", initialRange)("outputRange", outputRange); }
    };

    // Adds a fixed step: with offset (1, -1), a current of (2, 3) becomes (3, 2).
    struct OffsetValue final : ICalculator {
        Vector2 offset;

        Vector2 CalculateValue(Vector2 current) override { return current + offset; }
        void Describe(engine::Fields& f) override { f("offset", offset); }
    };

    /// One for each direction; without one, that part stays as it is.
    struct PingPong final : ICalculator, IModUpdaterWith<float> {
        // Held by shared pointer, so a child can serve other owners too; the calculation writes
        // `offset` into it.
        std::shared_ptr<FloatMods::Mods::PingPong> X, Y;
        float offset = 0;

        Vector2 CalculateValue(Vector2 current) override;
        void Update(const float& value) override { offset = value; }
        void Describe(engine::Fields& f) override { f("X", X)("Y", Y)("offset", offset); }
    };

    // Scatters around the current value instead of replacing it. With (-1, 1, 0, 2), a current of
    // (5, 5) ends up with x from 4 to 6 and y from 5 to 7.
    struct Random final : ICalculator {
        Vector4 RandomRangeValue;  ///< x from, x to, y from, y to

        Vector2 CalculateValue(Vector2 current) override;
        void Describe(engine::Fields& f) override { f("RandomRangeValue", RandomRangeValue); }
    };

    struct SetRelativeToVector final : ISimpleComparison<Vector2> {
        // One operator for each axis, so x and y can follow different rules against the same
        // comparer.
        LogicalOperatorType XOperator = LogicalOperatorType::None, YOperator = LogicalOperatorType::None;

        Vector2 CompareValue(Vector2 current, const Vector2& comparer) override;
        void Describe(engine::Fields& f) override { f("XOperator", XOperator)("YOperator", YOperator); }
    };
};

struct MatrixMods : ValueModType<engine::Matrix4> {
    /// Moves by what the modifier makes of its place.
    struct Translate final : ICalculator, IModUpdaterWith<float> {
        // May be null, and the matrix then passes through unchanged.
        VectorMod translation;
        // Handed to `translation` along with the place; stays 0 until `Update` or the described
        // data sets it.
        float offset = 0;

        engine::Matrix4 CalculateValue(engine::Matrix4 current) override;
        void Update(const float& value) override { offset = value; }
        void Describe(engine::Fields& f) override { f("translation", translation)("offset", offset); }
    };
};

}  // namespace Tamsel
