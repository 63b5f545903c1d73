#pragma once

#include <functional>

namespace Tamsel {

/// Tells how thick lines are, in world units.
class IStrokeSettings {
public:
    virtual ~IStrokeSettings() = default;
    virtual float Thickness() const = 0;
};

/// Stroke settings that can be edited while somebody draws with them.
class StrokeData final : public IStrokeSettings {
public:
    std::function<void(float)> OnThicknessChanged;

    float Thickness() const override { return thickness_; }
    void SetThickness(float thickness) { thickness_ = thickness; }

    void Init() { OnThicknessChanged = nullptr; }
    /// Reports a change since the last call, once.
    void Update()
    {
        if (thickness_ == reported_)
            return;
        reported_ = thickness_;
        if (OnThicknessChanged)
            OnThicknessChanged(thickness_);
    }

private:
    float thickness_ = 0;
    float reported_ = 0;
};

/// As a part of something else.
using StrokeDataContainer = StrokeData;

}  // namespace Tamsel
