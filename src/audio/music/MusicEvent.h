#pragma once

#include <memory>
#include <vector>

#include "audio/VoiceRef.h"
#include "audio/assets/AudioVolume.h"
#include "audio/music/MusicSection.h"
#include "engine/tasks/Task.h"

namespace Sonwick {

/// One section that was started, or a stinger: its voices and their common volume.
class MusicEvent {
public:
    explicit MusicEvent(std::vector<std::shared_ptr<AudioAsset>> layers) : layers_(std::move(layers)) {}
    explicit MusicEvent(std::shared_ptr<AudioAsset> stinger) : stinger_(std::move(stinger)) {}

    /// All layers or none, so many seconds from now.
    bool Play(double delay);
    bool PlayStinger(double delay);
    void Pause();
    void Resume();
    /// Over the fade-out times of its sounds.
    void FadeOut();
    void ScheduleStop(double dspTime);  ///< 0 takes it back
    /// Follows a curve down, on the player's clock.
    static engine::Task<void> SyncPointFade(std::shared_ptr<MusicEvent> event, engine::Curve curve, float duration);

    bool IsAlive() const;  ///< sounds, or is going to
    AudioSourceController* First() const { return voices_.empty() ? nullptr : voices_.front().Get(); }
    const std::vector<VoiceRef>& Voices() const { return voices_; }
    const std::vector<std::shared_ptr<AudioAsset>>& Layers() const { return layers_; }
    const std::shared_ptr<AudioAsset>& StingerToPlay() const { return stinger_; }
    /// Null once it has ended.
    AudioSourceController* SourceStinger() const { return stinger_ ? First() : nullptr; }
    double GetTimeElapsed() const;  ///< seconds into the first clip

private:
    bool Start(AudioAsset& asset, double delay, const char* kind);

    std::vector<std::shared_ptr<AudioAsset>> layers_;
    std::shared_ptr<AudioAsset> stinger_;
    std::vector<VoiceRef> voices_;
    const std::shared_ptr<AudioVolume> fader_ = std::make_shared<AudioVolume>();
};

}  // namespace Sonwick
