#pragma once

namespace Sonwick {

/// When the manager calls what has registered with it. All of them go on while the game is paused, in the player's
/// time.
enum class AudioUpdateType {
    Update,       ///< every frame
    FixedUpdate,  ///< every physics step; while there are none, every frame
    LateUpdate,   ///< after every frame
    SlowUpdate    ///< about once a second
};

/// What the audio manager keeps going. It hears only the calls of the sets that it is in.
class IAudioBehaviour {
public:
    virtual ~IAudioBehaviour() = default;
    virtual void AudioUpdate(float seconds) {}
    virtual void AudioFixedUpdate(float seconds) {}
    virtual void AudioLateUpdate(float seconds) {}
    virtual void AudioSlowUpdate(float seconds) {}
};

}  // namespace Sonwick
