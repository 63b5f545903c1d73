#pragma once

#include "audio/AudioAsset.h"
#include "engine/interface/Selectable.h"
#include "engine/objects/Component.h"

namespace Sonwick {

/// A slider that ticks while it is dragged: once for each tenth of its way.
class SliderDragSFX final : public engine::Component {
public:
    engine::Ref<engine::Slider> slider;
    engine::Ref<AudioAsset> sliderMoveSFX;

    /// To be called when the slider's value changes.
    void CheckToPlaySliderDragSound();

private:
    void OnStart() override;

    float previousValue_ = 0;
};

}  // namespace Sonwick
