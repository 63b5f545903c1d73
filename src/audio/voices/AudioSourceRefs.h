#pragma once

#include <array>
#include <memory>

#include "engine/objects/Component.h"
#include "engine/sound/SoundEffects.h"
#include "engine/sound/SoundMixer.h"

namespace engine {
class SoundClip;
}

namespace Sonwick {

/// What a voice is heard through. There are only so many, and they go round: each sounds for the voice that needs it
/// most. Its settings are heard from the next `Apply` on.
class AudioSourceRefs final : public engine::Component {
public:
    std::shared_ptr<engine::SoundClip> Clip;
    engine::SoundGroup MixerGroup;
    float Volume = 1, Pitch = 1, Pan = 0;
    float SpatialBlend = 0;  ///< 1: heard from where the object is
    float Spread = 0;        ///< degrees over which that is smeared
    float Doppler = 0;
    bool Loop = false;
    int Priority = 128;
    double StartTime = 0;  ///< seconds into the clip

    // The engine's own effects, which follow those of the voice. Null until a voice wants one: some hold seconds of
    // sound. The next voice gets new ones.
    std::shared_ptr<engine::LowPassFilter> LP;
    std::shared_ptr<engine::HighPassFilter> HP;
    std::shared_ptr<engine::EchoFilter> Echo;
    std::shared_ptr<engine::ChorusFilter> Chorus;
    std::shared_ptr<engine::ReverbFilter> Reverb;
    std::shared_ptr<engine::DistortionFilter> Distortion;

    void Play() { PlayScheduled(0); }
    void PlayScheduled(double dspTime);
    void SetScheduledStartTime(double dspTime) const { sound_.StartAt(dspTime); }
    void SetScheduledEndTime(double dspTime) const { sound_.EndAt(dspTime); }
    void Stop();
    void SetTime(double seconds) const { sound_.SetPosition(seconds); }

    /// Also while its clip is still being read.
    bool IsPlaying() const { return sound_.IsAlive(); }
    double PlayTime() const;  ///< seconds into the clip
    void Apply();
    /// Those of the voice.
    void SetFilters(const engine::SoundFilters& filters);
    void DisableAll();
    /// Back to how a source is before anybody has used it.
    void Reset();

private:
    struct Heard {
        float pan, pitch;
    };
    Heard FromListener();
    engine::SoundFilters AllFilters() const;

    engine::SoundSource sound_;
    engine::SoundFilters filters_;                         ///< of the voice
    std::array<const engine::SoundFilter*, 6> effects_{};  ///< that are heard
    float lastDistance_ = -1;
};

}  // namespace Sonwick
