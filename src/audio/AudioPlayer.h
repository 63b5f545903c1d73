#pragma once

#include "audio/AudioEvent.h"
#include "engine/objects/Component.h"

namespace Sonwick {

/// Plays one sound from where its object is.
class AudioPlayer final : public engine::Component {
public:
    engine::Ref<AudioAsset> Asset;
    bool PlayOnEnable = false;
    bool StopOnDisable = true;

    void Play();
    void Stop() { event_.Stop(); }

private:
    void OnEnable() override;
    void OnDisable() override;

    AudioEvent event_;
};

}  // namespace Sonwick
