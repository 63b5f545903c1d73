#pragma once

#include <vector>

#include "engine/base/Curve.h"

namespace engine {
class Fields;
}

namespace Tamsel {

/// How a gradient goes on outside of 0 to 1.
enum class GradientRepeatMode : int { Clamped, Repeat, PingPong };

/// A colour gradient as files hold it: colour and alpha have keys of their own, in percent. White at first.
class GradientField {
public:
    using ColorKey = engine::Gradient::ColorKey;
    using AlphaKey = engine::Gradient::AlphaKey;
    enum class Mode : int { Blend, Fixed, PerceptualBlend };  ///< the last one blends like the first

    struct SerializableColorKey {
        engine::Color color;
        float time = 0;  ///< in percent
        void Describe(engine::Fields& f);
    };
    struct SerializableAlphaKey {
        float alpha = 1;
        float time = 0;  ///< in percent
        void Describe(engine::Fields& f);
    };

    Mode mode = Mode::Blend;

    /// Sorted by time, from 0 to 1.
    const std::vector<ColorKey>& ColorKeys() const;
    const std::vector<AlphaKey>& AlphaKeys() const;
    /// No keys at all change nothing. What is saved stays as it was.
    void SetColorKeys(std::vector<ColorKey> keys);
    void SetAlphaKeys(std::vector<AlphaKey> keys);

    engine::Color Evaluate(float time, GradientRepeatMode repeatMode = GradientRepeatMode::Clamped) const;
    engine::Color GetColor(float time) const;
    float GetAlpha(float time) const;
    static float NormalizeTime(float time, GradientRepeatMode repeatMode);

    void Describe(engine::Fields& f);

private:
    std::vector<SerializableColorKey> serializedColorKeys_{{engine::Color::White(), 0}, {engine::Color::White(), 100}};
    std::vector<SerializableAlphaKey> serializedAlphaKeys_{{1, 0}, {1, 100}};
    // Made from the saved ones when they are first needed.
    mutable std::vector<ColorKey> colorKeys_;
    mutable std::vector<AlphaKey> alphaKeys_;
};

}  // namespace Tamsel
