#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "audio/PlaySettings.h"
#include "audio/VoiceRef.h"
#include "audio/voices/IAudioBehaviour.h"
#include "audio/voices/VoiceCallbacks.h"
#include "engine/objects/Component.h"
#include "engine/sound/SoundMixer.h"

namespace Sonwick {

class AudioBus;
class AudioOcclusionBase;
class AudioSourceRefs;
class EngineFilterBase;
class IAudioFilter;
class SoundCue;
enum class AudioFilterType;
enum class EngineFilterType;

/// A voice: one sound that plays. It keeps its time whether it is heard or not, and borrows a source from the pool
/// while it must be heard. Callers hold a `VoiceRef`, since the next sound may use the same voice.
class AudioSourceController final : public engine::Component, public IAudioBehaviour, public IAudioRTPCXProvider {
public:
    AudioSourceController();
    ~AudioSourceController() override;

    enum class AudioState {
        Stopped,
        Playing,
        Standby  ///< waits for its start, or is paused
    };
    static constexpr float HIBERNATE_THRESHOLD = 0.001f;
    static constexpr float kUnset = -2;

    // -- playing

    bool Play(SoundCue& cue, const PlaySettings& settings, bool virtualize);
    /// Goes on after a pause. One that only waits for its start begins at once.
    bool Play();
    void Stop();
    /// Over so many seconds, or else over those of the cue.
    void FadeOut(float seconds = -1);
    void Pause(bool freeAudioSource);
    void SeekTo(float seconds);
    /// For one that hasn't begun.
    bool SetScheduledStartTime(double dspTime, bool moveEnd, bool skipFadeOut);
    /// Without a fade it ends exactly then; otherwise its fade begins then. 0 takes the end back.
    bool SetScheduledEndTime(double dspTime, bool skipFadeOut);

    // -- how it is

    AudioState State() const { return state_; }
    bool IsPlaying() const { return state_ == AudioState::Playing; }
    bool HasSource() const { return source_ != nullptr; }
    bool IsActuallyPlaying() const { return IsPlaying() && HasSource(); }
    bool IsScheduledToPlay() const;
    bool IsFadingOut() const { return fadeTimer_ > 0 || (fadeTimer_ == 0 && fadeVol_ == 0); }
    bool IsHibernating() const { return asleep_ && !source_; }
    bool PlayHeadMoving() const { return playHead_ > lastPlayHead_; }
    std::uint32_t PlayNumber() const { return play_; }  ///< another one for each play

    SoundCue* Cue() const { return cue_.Get(); }
    const std::shared_ptr<engine::SoundClip>& Clip() const { return clip_; }
    const AudioBus* Bus() const { return bus_.get(); }
    bool Loop() const { return loop_; }
    void SetLoop(bool loop) { loop_ = loop; }
    float PlayHead() const { return playHead_; }             ///< seconds into the clip, as of the last update
    double SourceTime() const;                               ///< the same at this moment, exact to the sample
    double PlayedDSPTime() const { return playedDSPTime_; }  ///< when it last began; 0 before that
    /// 0: it doesn't wait; below 0: a pause holds the start, which was so many seconds away.
    double ScheduledStartDSPTime() const { return scheduledStart_; }
    double ScheduledEndDSPTime() const { return scheduledEnd_; }
    float FadeTimer() const { return fadeTimer_; }  ///< seconds left; below 0 while it fades in
    float TargetFadeInTime() const { return fadeInTime_; }
    float TargetFadeOutTime() const { return fadeOutTime_; }
    const engine::Tracked* Owner() const { return owner_.Get(); }
    float FinalVolume() const { return finalVolume_; }
    float AttenuationVol() const { return attenuationVol_; }
    float FadeVol() const { return fadeVol_; }
    float RTPCVol() const { return rtpcVol_; }
    float HibernationVol() const { return hibernationVol_; }
    float AudioSettingsVol() const { return settingsVol_ ? settingsVol_->Value() : 1; }
    float Pitch() const { return pitch_; }
    float Pan() const { return pan_; }
    float SpatialBlend() const { return spatialBlend_; }
    float Spread() const { return spread_; }

    // -- what callers may turn

    int Priority = 128;  ///< the cue's; 0 is the most important
    /// Replace what the cue and its curves say; unset at first. The volume also replaces all other factors but the
    /// player's slider, so use `AddVolume` for loudness.
    float ScriptableVolume = kUnset, ScriptablePitch = kUnset, ScriptablePan = kUnset;
    float ScriptableSpatialBlend = kUnset, ScriptableSpread = kUnset;
    std::vector<const AudioAsset*> OriginAssets;  ///< the containers that chose it

    /// Only its owner may.
    void AddVolume(std::shared_ptr<const IAudioVolume> volume, const engine::Tracked* owner = nullptr);
    void RemoveVolume(const IAudioVolume& volume, const engine::Tracked* owner = nullptr);
    void ChangeTransformToFollow(const engine::SceneObject* object);
    const engine::SceneObject* FollowTransform() const { return follow_.Get(); }

    /// They change the sound in their order, from the last one's end if no index is given. Its own and those of the
    /// engine may be mixed.
    void AddFilter(std::shared_ptr<engine::SoundFilter> filter, int index = -1);
    std::shared_ptr<IAudioFilter> AddFilter(AudioFilterType type, int index = -1);
    void RemoveFilter(const std::shared_ptr<engine::SoundFilter>& filter);
    const engine::SoundFilters& Filters() const { return filters_; }
    /// One of the engine's effects, after all these filters; for as long as the voice plays. Null for none of the
    /// types.
    EngineFilterBase* AddEngineFilter(EngineFilterType type);
    /// Its own filters are also passed over while it is silent.
    bool BypassFilters() const { return ScriptableVolume == 0 || finalVolume_ == 0 || bypassFilters_; }
    void SetBypassFilters(bool bypass) { bypassFilters_ = bypass; }

    VoiceCallbacks OnStop, OnFadeOut, OnPlay, OnPause, OnHibernate, OnWakeUp;

    // -- not heard for now

    bool Hibernated_VoiceLimiting = false, Hibernated_Forced = false, Hibernated_Attenuation = false;
    void Hibernate_VoiceLimiting(bool immediate) { Hibernate(Hibernated_VoiceLimiting, immediate); }
    void Hibernate_Force(bool immediate) { Hibernate(Hibernated_Forced, immediate); }
    void Hibernate_Attenuation() { Hibernate(Hibernated_Attenuation, false); }
    /// Each answers whether it is awake afterwards.
    bool WakeUp_VoiceLimiting(bool immediate);
    bool WakeUp(bool immediate);
    void WakeUp_Attenuation();

    // -- values of the world

    std::string XProviderIdentifier() const override;
    bool GetX(XAxisType type, float& x) override;
    bool GetRTPCValue(YAxisType type, float& value);
    void SetXProvider(IAudioRTPCXProvider* provider) { xProvider_ = provider; }
    /// Whether the cue's curves are followed.
    bool RTPC() const { return rtpc_; }
    void SetRTPC(bool on) { rtpc_ = on; }

    // -- for the audio engine

    void AudioLateUpdate(float seconds) override;
    void AudioSlowUpdate(float seconds) override;
    /// Starts again what an exchange of the speaker has ended.
    void OnDeviceChange();
    void ResetAudioSource(bool free);

private:
    bool SetupController(const PlaySettings& settings, bool virtualize);
    bool PlayInternal(double delay, bool virtualize);
    void SetPlaying();
    void OnScheduledStartTimeReached();
    bool SetupAudioSource();
    bool PlayAudioSource();
    void ResetController();
    float CalculateVolume() const;
    bool IsOwner(const engine::Tracked* owner) const;
    bool HasLostOwner() const;

    bool DoUpdate(float seconds);  ///< false when it stopped meanwhile
    bool UpdateFade(float seconds);
    bool UpdatePlayHead();
    void Apply();
    void Follow();
    static void PerformFade(float seconds, float duration, float& timer, float& volume);
    bool MayHibernate() const;
    void Hibernate(bool& reason, bool immediate);
    void HibernateInternal();
    bool WakeUpInternal(bool immediate);
    bool VirtualizeTest();

    void PerformRTPC(bool perform, float seconds);
    const struct CueParameter& Parameter(YAxisType type) const;
    bool GetOwnX(XAxisType type, float& x);
    void SetupOcclusion();
    void UpdateFilters(float seconds);

    AudioState state_ = AudioState::Stopped;
    std::uint32_t play_ = 0;
    AudioSourceRefs* source_ = nullptr;  ///< belongs to the pool, like the voice itself

    engine::Ref<SoundCue> cue_;
    std::shared_ptr<engine::SoundClip> clip_;
    std::shared_ptr<AudioBus> bus_;
    engine::Ref<const engine::Tracked> owner_;
    engine::Ref<const engine::SceneObject> follow_;
    engine::Ref<IAudioRTPCXProvider> xProvider_;
    GetXFunc getX_;
    bool loop_ = false, rtpc_ = true;

    AudioVolumes volumes_;
    std::shared_ptr<const IAudioVolume> settingsVol_;
    float finalVolume_ = 1, attenuationVol_ = 1, fadeVol_ = 1, rtpcVol_ = 1, hibernationVol_ = 1;
    engine::SoundFilters filters_;
    std::array<std::unique_ptr<EngineFilterBase>, 6> engineFilters_;  ///< by type
    bool bypassFilters_ = false;
    std::unique_ptr<AudioOcclusionBase> occlusion_;
    float pitch_ = 1, pan_ = 0, spatialBlend_ = 0, spread_ = 0;

    float playHead_ = 0, lastPlayHead_ = 0;
    double playHeadDSPTime_ = 0;  ///< when the play head was there
    double playedDSPTime_ = 0;
    double scheduledStart_ = 0;  ///< 0: none; below 0: a pause holds it, so many seconds before
    double scheduledEnd_ = 0;    ///< 0: none

    // A fade in counts up from below 0, a fade out down from above.
    float fadeTimer_ = 0, fadeInTime_ = 0, fadeOutTime_ = 0, fadeOutLength_ = 0;
    float hibernationTimer_ = 0;
    bool asleep_ = false;  ///< in the slow set
};

}  // namespace Sonwick
