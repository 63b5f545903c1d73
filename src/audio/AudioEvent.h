#pragma once

#include <vector>

#include "audio/AudioAsset.h"
#include "engine/base/Math.h"
#include "engine/sound/SoundMixer.h"

namespace Sonwick {

/// One sound that can be started, stopped and asked whether it is heard. Ends with its owner's field.
class AudioEvent {
public:
    AudioEvent() = default;
    explicit AudioEvent(AudioAsset* asset, engine::Tracked* defaultOwner = nullptr)
        : asset_(asset), defaultOwner_(defaultOwner)
    {
    }

    bool Initialized() const { return bool(asset_); }
    AudioAsset* Asset() const { return asset_.Get(); }
    void Play(engine::Vector3 worldPosition = {});
    void Stop(bool immediate = false);
    bool IsPlaying() const;

private:
    engine::Ref<AudioAsset> asset_;
    engine::Ref<engine::Tracked> defaultOwner_;
    std::vector<engine::SoundSource> playing_;
};

}  // namespace Sonwick
