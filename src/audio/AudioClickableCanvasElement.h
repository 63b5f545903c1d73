/*
 * Turns a pointer's press, entry and release on an interface element into sounds: each handler
 * hands the asset behind its own reference to PlaySound.
 */
#pragma once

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

    // All three handlers end here, so a change to it alters click, hover and release alike.
    void PlaySound(AudioAsset* asset);
    void OnPointerDown(engine::PointerEvent&) override { PlaySound(clickSFX.Get()); }
    void OnPointerEnter(engine::PointerEvent&) override { PlaySound(hoverSFX.Get()); }
    void OnPointerUp(engine::PointerEvent&) override { PlaySound(releaseSFX.Get()); }
};

}  // namespace Sonwick
