#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "audio/PlaySettings.h"
#include "audio/VoiceRef.h"

namespace Sonwick {

class AudioEventRun;

/// A sound that is started, stopped, paused and turned by its owner. Copies stand for the same sound.
class AudioEvent {
public:
    AudioEvent() = default;
    /// The sound ends with the default owner, unless `Play` is given another one.
    explicit AudioEvent(AudioAsset* asset, const engine::Tracked* defaultOwner = nullptr,
                        IAudioRTPCXProvider* xProvider = nullptr, GetXFunc getX = {});

    bool Initialized() const;
    AudioAsset* Asset() const;

    /// Cues and random containers add another voice; all others begin anew.
    void Play(engine::Vector3 worldPosition = {}, const engine::Tracked* owner = nullptr,
              const engine::SceneObject* follow = nullptr, bool rtpc = true, float fadeIn = -1,
              std::function<float()> intensity = {});

    struct StopSettings {
        bool stopHead = false;  ///< of a layer container: its heads too
        bool cancelTail = true;
        bool stopUpdating = true;
        float fadeOut = -1;  ///< seconds; -1 for those of the cue
        bool immediate = false;
        bool stopCurrent = true;
        bool removeTransform = false;  ///< it stays where it is
    };
    void Stop(const StopSettings& settings);
    void Stop(bool immediate = false) { Stop(StopSettings{.immediate = immediate}); }
    void Pause();
    void Resume();
    void SeekTo(float seconds);

    bool IsPlaying() const;
    /// A scatter or rapid fire that is too far from the listener to go on.
    bool Hibernating() const;
    bool IsFadingOut() const;
    bool IsPlayingAndNotAllFadingOut() const;
    bool IsPlayingAndNotAnyFadingOut() const { return IsPlaying() && !PlayingControllers().empty() && !IsFadingOut(); }
    std::vector<VoiceRef> PlayingControllers() const;

    void AddVolume(std::shared_ptr<const IAudioVolume> volume, bool addToExisting = true);
    void RemoveVolume(const IAudioVolume& volume, bool removeFromExisting = true);
    /// Of the voices that it has and of those to come; see `AudioSourceController`.
    void SetScriptableVolume(float value);
    void SetScriptablePitch(float value);
    void SetScriptablePan(float value);
    void SetScriptableSpatialBlend(float value);
    void SetScriptableSpread(float value);

    /// Told of each voice that a layer container starts.
    void OnLayerPlayed(std::function<void(AudioSourceController&)> call);

private:
    std::shared_ptr<AudioEventRun> run_;  ///< voices and updates hold it too, never this field
};

}  // namespace Sonwick
