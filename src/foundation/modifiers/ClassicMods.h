/*
 * Runs a value through a single modifier whose abilities are discovered at run time by
 * `dynamic_cast`. `ValueUpdateExtensions::GetValue` asks for each role in a fixed order:
 * calculate, compare, clamp, smooth. Each step gets the result of the one before, while smoothing
 * also gets the original input. The concrete modifiers below fill one role each and keep their
 * settings in public fields that `Describe` hands to the serialiser.
 */
#pragma once

#include "engine/base/Math.h"
#include "foundation/helpers/MathExtensions.h"
#include "foundation/modifiers/ValueComparer.h"

namespace Tamsel {

// The first family of modifiers. It has neither containers nor updaters, and compares before it clamps.

template <class TV>
struct IValueModOf : virtual IValueMod {
};
// The roles inherit virtually, so an object with several of them still has one `IValueMod` base.
// Without that, converting it to `IValueMod*` would be ambiguous.
template <class TV>
struct IValueCalculator : virtual IValueModOf<TV> {
    virtual TV CalculateValue(TV current) = 0;
};
template <class TV, class T>
struct IValueComparer : virtual IValueModOf<TV> {
    virtual TV CompareValue(TV current, const T& comparer) = 0;
};
template <class TV>
struct IValueClamp : virtual IValueModOf<TV> {
    virtual TV ClampValue(TV current) = 0;
};
template <class TV>
struct IValueSmooth : virtual IValueModOf<TV> {
    virtual TV SmoothValue(TV from, TV to) = 0;
};

struct ValueUpdateExtensions {
    template <class TV, class T>
    static TV GetValue(IValueMod* mod, TV current, const T& arg)
    {
        // A null modifier fails each cast, and so the input comes back unchanged.
        TV value = current;
        if (auto* calculator = dynamic_cast<IValueCalculator<TV>*>(mod))
            value = calculator->CalculateValue(current);
        // `T` has to be exactly the role's argument type. A comparer for another type, even a base
        // class of `T`, is passed over.
        if (auto* comparer = dynamic_cast<IValueComparer<TV, T>*>(mod))
            value = comparer->CompareValue(value, arg);
        if (auto* clamp = dynamic_cast<IValueClamp<TV>*>(mod))
            value = clamp->ClampValue(value);
        // Smoothing goes from the untouched input to the processed value. If the input is 3 and
        // the calculator doubles it, this gets 3 and 6, and a halfway smoother returns 4.5.
        if (auto* smooth = dynamic_cast<IValueSmooth<TV>*>(mod))
            value = smooth->SmoothValue(current, value);
        return value;
    }
};

struct Float {
    using Vector2 = engine::Vector2;

    /// A value by its name.
    struct IValueModData {
        virtual ~IValueModData() = default;
        virtual std::string ID() const = 0;
        virtual float Value() const = 0;
    };
    struct IValueModConstructor {
        virtual ~IValueModConstructor() = default;
        virtual void AddMod(const IValueModData& mod) = 0;
    };

    struct ClampValueInRange final : IValueClamp<float> {
        Vector2 outputRange{-1, 1};

        float ClampValue(float current) override { return MathExtensions::ClampInRange(current, outputRange); }
        void Describe(engine::Fields& f) override { f("outputRange", outputRange); }
    };
    struct MapValueToRange final : IValueClamp<float> {
        Vector2 initialRange{0, 1}, outputRange{-1, 1};

        float ClampValue(float current) override
        {
            return MathExtensions::MapInRange(current, initialRange, outputRange);
        }
        void Describe(engine::Fields& f) override { f("initialRange", initialRange)("outputRange", outputRange); }
    };
    struct MultiplyValue final : IValueCalculator<float> {
        // Until it is set, the result is 0 for any finite input.
        float multiplier = 0;

        float CalculateValue(float current) override { return multiplier * current; }
        void Describe(engine::Fields& f) override { f("multiplier", multiplier); }
    };
    struct OffsetValue final : IValueCalculator<float> {
        float offset = 0;

        float CalculateValue(float current) override { return offset + current; }
        void Describe(engine::Fields& f) override { f("offset", offset); }
    };
};

// With `EveryTick`, the amount is added when game time has passed a multiple of `time` within the
// last frame. With a value of 2, a time of 5 and a frame of 0.016 s, an evaluation at 10.01 s adds
// 2 and one at 10.5 s adds nothing.
struct ValueOverTime : IValueCalculator<float> {
    TimedValue change;

    float CalculateValue(float current) override { return change.Apply(current); }
    void Describe(engine::Fields& f) override { change.Describe(f); }
};

}  // namespace Tamsel
