#pragma once

#include <cmath>

#include "engine/base/Time.h"
#include "foundation/modifiers/ValueMods.h"

namespace Tamsel {

/// A value that is added once in a while, or takes the place of another one for some time.
struct TimedValue {
    enum class ChangeType { EveryTick, OverTime };

    float value = 0;
    float time = 0;  ///< seconds
    ChangeType type = ChangeType::EveryTick;

    float Apply(float current)
    {
        const double now = engine::Time::Now();
        if (type == ChangeType::EveryTick)
            return std::fmod(now, double(time)) <= engine::Time::Delta() ? value + current : current;
        if (start_ < 0)
            start_ = now;
        return now < start_ + time ? value * float(now / time) : current;
    }
    void BeginAtZero() { start_ = 0; }
    void Describe(engine::Fields& f) { f("value", value)("time", time)("type", type); }

private:
    double start_ = -1;
};

/// Compares with a value that its owner asks for.
template <class T>
class ValueComparer : public ValueModType<float>::ICalculator,
                      public ValueModType<float>::IComparisonValue<T>,
                      public ValueModType<float>::IInit {
public:
    using ChangeType = TimedValue::ChangeType;
    TimedValue change;

    float CalculateValue(float current) override { return change.Apply(current); }
    T ComparisonValue() const override { return comparisonValue_; }
    float Init(float value) override
    {
        if (change.type == ChangeType::OverTime)
            change.BeginAtZero();
        return value;
    }
    void Describe(engine::Fields& f) override
    {
        change.Describe(f);
        f("comparisonValue", comparisonValue_);
    }

private:
    T comparisonValue_{};
};

}  // namespace Tamsel
