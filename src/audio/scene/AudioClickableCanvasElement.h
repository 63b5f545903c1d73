#pragma once

#include <functional>

#include "audio/AudioAsset.h"
#include "engine/interface/PointerEvent.h"
#include "engine/objects/Component.h"

namespace Sonwick {

/// The sounds of an element of the interface.
class AudioClickableCanvasElement final : public engine::Component,
                                          public engine::IPointerDown,
                                          public engine::IPointerEnter,
                                          public engine::IPointerUp {
public:
    engine::Ref<AudioAsset> clickSFX, hoverSFX, releaseSFX;
    engine::Ref<AudioAsset> releaseOffSFX;  ///< of a switch that is now off
    std::function<bool()> isOn;             ///< set for a switch

    void PlaySound(AudioAsset* asset);
    void OnPointerDown(engine::PointerEvent&) override { PlaySound(clickSFX.Get()); }
    void OnPointerEnter(engine::PointerEvent&) override { PlaySound(hoverSFX.Get()); }
    void OnPointerUp(engine::PointerEvent&) override
    {
        PlaySound(!isOn || isOn() ? releaseSFX.Get() : releaseOffSFX.Get());
    }
};

}  // namespace Sonwick
