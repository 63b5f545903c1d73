#pragma once

#include <vector>

#include "engine/base/Math.h"

namespace engine {

/// A value over time through keys with tangents (slopes in value per second). Before the first and after the last key
/// the value stays as it is there. An infinite tangent makes a step.
class Curve {
public:
    struct Key {
        float time = 0, value = 0;
        float inTangent = 0, outTangent = 0;
        bool operator==(const Key&) const = default;
    };

    Curve() = default;
    /// Keys in any order; of two at the same time the later one in the list counts from there on.
    explicit Curve(std::vector<Key> keys);

    static Curve Constant(float value) { return Curve({{0, value}}); }
    static Curve Linear(float startTime, float startValue, float endTime, float endValue);
    static Curve EaseInOut(float startTime, float startValue, float endTime, float endValue);

    /// 0 for a curve without keys.
    float Evaluate(float time) const;
    const std::vector<Key>& Keys() const { return keys_; }
    bool operator==(const Curve&) const = default;

private:
    std::vector<Key> keys_;
};

/// A colour over 0 to 1; colour and alpha have keys of their own.
class Gradient {
public:
    struct ColorKey {
        Color color;  ///< its alpha isn't used
        float time = 0;
        bool operator==(const ColorKey&) const = default;
    };
    struct AlphaKey {
        float alpha = 1;
        float time = 0;
        bool operator==(const AlphaKey&) const = default;
    };

    Gradient() = default;
    explicit Gradient(std::vector<ColorKey> colors, std::vector<AlphaKey> alphas = {});

    Color Evaluate(float time) const;
    const std::vector<ColorKey>& ColorKeys() const { return colors_; }
    const std::vector<AlphaKey>& AlphaKeys() const { return alphas_; }
    bool operator==(const Gradient&) const = default;

private:
    std::vector<ColorKey> colors_;
    std::vector<AlphaKey> alphas_;
};

/// A smooth path through all of its points.
class Spline {
public:
    Spline() = default;
    explicit Spline(std::vector<Vector3> points, bool closed = false);

    /// The place at a fraction of the length, so that equal steps are equally long.
    Vector3 Evaluate(float fraction) const;
    /// The direction of travel there, of length 1.
    Vector3 Tangent(float fraction) const;
    float Length() const { return lengths_.empty() ? 0 : lengths_.back(); }
    const std::vector<Vector3>& Points() const { return points_; }

private:
    Vector3 At(float parameter) const;  ///< counted in points
    float Parameter(float fraction) const;

    std::vector<Vector3> points_;
    std::vector<float> lengths_;  ///< from the start up to each of the samples
    bool closed_ = false;
};

}  // namespace engine
