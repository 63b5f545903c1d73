#pragma once

#include <functional>
#include <memory>

#include "audio/assets/AudioRTPC.h"
#include "audio/assets/AudioVolume.h"
#include "audio/assets/IVirtualizable.h"
#include "engine/base/Math.h"

namespace engine {
class SceneObject;
class SoundClip;
}  // namespace engine

namespace Sonwick {

class AudioRandomContainer;

/// Gives a value of the world, or false.
using GetXFunc = std::function<bool(XAxisType type, float& x)>;

/// How one play of a sound differs from what its asset says.
struct PlaySettings {
    engine::Vector3 position{};
    /// The sound ends with it, so most sounds have none: a card that is played must not cut its own rustle.
    const engine::Tracked* owner = nullptr;
    IAudioRTPCXProvider* xProvider = nullptr;
    const engine::SceneObject* follow = nullptr;
    bool rtpc = true;                         ///< whether parameter curves are followed
    double delay = 0;                         ///< seconds; 0 keeps the asset's own
    float fadeIn = -1;                        ///< seconds; -1 keeps the cue's own
    float pitch = 1;                          ///< 1 keeps the cue's own
    std::shared_ptr<engine::SoundClip> clip;  ///< instead of the cue's
    GetXFunc getX;
    AudioVolumes volumes;  ///< further factors
    VoiceLimitBehaviorType voiceLimitBehavior = VoiceLimitBehaviorType::None;
    std::function<int(const AudioRandomContainer&)> chooseCue;  ///< which of a random container's cues
};

}  // namespace Sonwick
