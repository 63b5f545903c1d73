#pragma once

#include "engine/base/Math.h"

/// Simple changes of a light value, in place. Those of `FloatMods` can do more, and are what palette objects take.
namespace Tamsel::Rendering {

class ILightValueModifier {
public:
    virtual ~ILightValueModifier() = default;
    virtual void CalculateValue(float& value) const = 0;
};

/// From 0 to 1 into a range.
struct MapValueToRange final : ILightValueModifier {
    engine::Vector2 range{-1, 1};

    void CalculateValue(float& value) const override { value = range.x + value * (range.y - range.x); }
    /// What lies outside of the first range also lies outside of the other.
    static float MapInRange(float value, engine::Vector2 initialRange, engine::Vector2 outputRange)
    {
        const float share = (value - initialRange.x) / (initialRange.y - initialRange.x);
        return outputRange.x + share * (outputRange.y - outputRange.x);
    }
};

struct OffsetValue final : ILightValueModifier {
    explicit OffsetValue(float offset = 0) : offset(offset) {}
    float offset;

    void CalculateValue(float& value) const override { value += offset; }
};

}  // namespace Tamsel::Rendering
