/*
 * Holds what one playing audio asset needs between its start and its end: the voices it has begun,
 * the settings of the last Play, and the timers, shots and loops of containers that go on
 * producing sound. Play, Stop, Pause and Resume come from outside, while the late and slow updates
 * come from the audio manager. An object has to be owned by a std::shared_ptr, because
 * shared_from_this fails without one.
 */
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "audio/AudioEvent.h"
#include "audio/voices/IAudioBehaviour.h"
#include "engine/objects/SceneObject.h"

namespace Sonwick {

class AudioLayerContainer;
class AudioMinigunContainer;
class AudioScatterContainer;
struct AudioLayer;

/// What an `AudioEvent` is about. It lives on while it sounds, though the event's field may be gone or copied.
class AudioEventRun final : public engine::Tracked,
                            public IAudioBehaviour,
                            public IAudioRTPCXProvider,
                            public std::enable_shared_from_this<AudioEventRun> {
public:
    AudioEventRun(AudioAsset* asset, const engine::Tracked* defaultOwner, IAudioRTPCXProvider* xProvider,
                  GetXFunc getX);

    // Tells whether there is an asset, not whether Play has been called.
    bool Initialized() const { return bool(asset_); }
    AudioAsset* Asset() const { return asset_.Get(); }
    // Hands out the run's own list, not a copy, so take a copy before doing anything that may
    // start or stop voices while walking it.
    const std::vector<VoiceRef>& Voices() const { return voices_; }

    void Play(engine::Vector3 position, const engine::Tracked* owner, const engine::SceneObject* follow, bool rtpc,
              float fadeIn, std::function<float()> intensity);
    void Stop(const AudioEvent::StopSettings& settings);
    void Pause();
    void Resume();
    bool Hibernating() const { return hibernates_; }
    bool IsPlaying() const;

    void AddVolume(std::shared_ptr<const IAudioVolume> volume, bool addToExisting);
    void RemoveVolume(const IAudioVolume& volume, bool removeFromExisting);
    // The field is named by a pointer to member, so one method serves every public float of the
    // controller; scripted_ stores the same pairs of field and value.
    void SetScriptable(float AudioSourceController::*which, float value);

    void AudioLateUpdate(float seconds) override;
    // The manager passes the real time between the beginnings of the last two slow cycles here,
    // more than a second as a rule, and not the length of a frame.
    void AudioSlowUpdate(float seconds) override;
    std::string XProviderIdentifier() const override { return "Audio Event"; }
    bool GetX(XAxisType type, float& x) override;

    std::function<void(AudioSourceController&)> onLayerPlayed;

private:
    /// A sound that flies, and how far it has come.
    struct Shot {
        VoiceRef voice;
        engine::Vector3 progress, target;
    };
    struct LoopVoice {
        VoiceRef voice;
        std::shared_ptr<AudioVolume> volume;  ///< turned by the intensity, if that drives it
    };

    PlaySettings Settings() const;
    bool Adopt(const VoiceRef& voice, bool isPart);
    void End(const VoiceRef& voice, const AudioEvent::StopSettings& settings);
    bool HasLostOwner() const;

    bool StartAround(const engine::SceneObject* center, const char* kind);
    float HibernationDistance() const;
    bool IsOutOfRange() const;
    void JoinUpdates();
    void LeaveUpdates();
    void UpdateScatter(const AudioScatterContainer& scatter);
    void UpdateMinigun(const AudioMinigunContainer& minigun);
    void MoveShots(const AudioMinigunContainer& minigun);

    void StartLayers(const AudioLayerContainer& layers);
    void PlayLayer(const AudioLayerContainer& layers, const AudioLayer& layer, bool isLoop, float intensity);
    void UpdateLayers(const AudioLayerContainer& layers);
    void StopLayers(const AudioLayerContainer& layers, const AudioEvent::StopSettings& settings);
    float Intensity() const;

    engine::Ref<AudioAsset> asset_;
    engine::Ref<const engine::Tracked> defaultOwner_, owner_;
    engine::Ref<IAudioRTPCXProvider> xProvider_;
    GetXFunc getX_;
    AudioVolumes volumes_;
    std::vector<std::pair<float AudioSourceController::*, float>> scripted_;
    std::vector<VoiceRef> voices_;  ///< that have not stopped yet, in the order of their starts

    // Of the last call of `Play`
    engine::Vector3 position_;
    engine::Ref<const engine::SceneObject> follow_;
    bool rtpc_ = true;

    // Containers that keep running
    bool runs_ = false, hibernates_ = false;
    float interval_ = 0, sinceLast_ = 0;
    engine::Vector3 nextPosition_;
    std::vector<Shot> shots_;
    // An empty std::function throws when called, so it has to be tested before use.
    std::function<float()> intensity_;
    double layersBegan_ = -1;  ///< of the audio clock; below 0 when stopped
    // Keyed by the address of the layer, so an entry fits only while the container keeps its
    // layers in place; walking the map follows addresses, not the order of the layers.
    std::map<const AudioLayer*, LoopVoice> loops_;
};

}  // namespace Sonwick
