#pragma once

#include <string_view>

#include "audio/AudioEvent.h"
#include "audio/PlaySettings.h"
#include "audio/VoiceRef.h"

namespace Sonwick {

/// The way to play a short sound. What has to be stopped or changed later is an `AudioEvent`.
class AudioPlayHelper {
public:
    /// Plays a sound once and gives its voice, if it got one. It ends with its owner, so most have none. Without an
    /// asset there is a warning and no sound.
    static VoiceRef Play(AudioAsset* asset, engine::Vector3 worldPosition = {}, const engine::Tracked* owner = nullptr);
    static VoiceRef Play(AudioAsset* asset, const PlaySettings& settings);
    /// The sound of this name in the global bank.
    static VoiceRef Play(std::string_view name, engine::Vector3 worldPosition = {},
                         const engine::Tracked* owner = nullptr);

    /// An event that already plays: the way to start containers that keep running.
    static AudioEvent CreateEventAndPlay(AudioAsset* asset, engine::Vector3 worldPosition = {},
                                         const engine::Tracked* owner = nullptr,
                                         const engine::SceneObject* follow = nullptr,
                                         std::function<float()> intensity = {});

    static AudioEvent CreateEventAndPlay(AudioAsset* asset, const PlaySettings& settings,
                                         std::function<float()> intensity = {});

    /// The sound of this name in the global bank. Null if there is none, or nothing can be heard yet.
    static AudioAsset* Find(std::string_view name);
    static void StopAll();
};

}  // namespace Sonwick
