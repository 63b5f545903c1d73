#pragma once

#include <array>
#include <memory>
#include <string_view>
#include <vector>

#include "audio/PlaySettings.h"
#include "audio/VoiceRef.h"
#include "audio/assets/AudioBus.h"
#include "audio/voices/AudioClock.h"
#include "audio/voices/UpdateSet.h"
#include "engine/objects/Component.h"

namespace engine {
class Camera;
enum class SpeakerMode;
}  // namespace engine

namespace Sonwick {

class AudioBasicReverb;
class AudioConfig;
class AudioDynamicReverb;
class AudioGUI;
class AudioGUI3DDebugText;
class AudioListenerController;
class AudioLogger;
class AudioPool;
class AudioReferenceManager;
class GlobalAudioController;
class SoundBank;
class SoundCue;

/// The hub of everything that is heard: it starts voices, keeps them going and knows where the listener is. It is made
/// once and outlives the scenes. The game mostly asks `AudioPlayHelper`.
class AudioManager final : public engine::Component {
public:
    AudioManager();
    ~AudioManager() override;

    /// Null until it has been initialised.
    static AudioManager* Instance() { return instance_.Get(); }
    static void ResetStatics();
    static void Initialize(std::shared_ptr<AudioConfig> config);
    /// Raised once, when everything stands.
    static engine::Event<>& OnAudioManagerInitialized();

    /// Starts one voice, unless the cue is cooling down, has enough voices already, or none is left.
    static VoiceRef Play(SoundCue* cue, const PlaySettings& settings = {});
    /// How loud the cue would be there, from 0 to 1.
    float EstimateAttenuation(const SoundCue& cue, const PlaySettings& settings);

    // -- the player's sliders

    static void ChangeAudioSettingsVolume(AudioSettingsGroupType type, float volume);
    static std::shared_ptr<AudioVolume> GetAudioSettingsVolume(AudioSettingsGroupType type);
    const std::shared_ptr<AudioVolume> MasterVolume = std::make_shared<AudioVolume>();
    const std::shared_ptr<AudioVolume> GlobalMuteVolume = std::make_shared<AudioVolume>();

    // -- who is kept going. What registers without an owner deregisters before it goes.

    static void RegisterBehaviour(AudioUpdateType type, IAudioBehaviour& behaviour);
    static void RegisterBehaviour(AudioUpdateType type, const std::shared_ptr<IAudioBehaviour>& behaviour);
    static void DeregisterBehaviour(AudioUpdateType type, const IAudioBehaviour& behaviour);
    const UpdateSet& Set(AudioUpdateType type) const { return sets_[std::size_t(type)]; }

    // -- places

    static engine::Vector3 ListenerPosition();
    static void SetListenerPosition(engine::Vector3 position);
    /// The one that was set, or else the main one; perhaps none.
    engine::Camera* ActiveCamera() const;
    void SetActiveCamera(engine::Camera* camera);
    engine::Event<engine::Camera*> OnCameraChanged;
    engine::Vector3 CameraCenterRayFloorIntersect() const;
    engine::Ref<engine::SceneObject> PlayerTransform;

    // -- parts

    const AudioConfig& Config() const { return *config_; }
    AudioPool& Pool() const { return *pool_; }
    AudioClock& Clock() { return clock_; }
    AudioReferenceManager& References() const { return *references_; }
    AudioListenerController& ListenerController() const { return *listener_; }
    GlobalAudioController& GlobalController() const { return *global_; }
    AudioLogger& Logger() const { return *logger_; }
    /// What can be written over the picture to find faults, and the list of voices that is one of these things.
    AudioGUI& GUI() const { return *gui_; }
    AudioGUI3DDebugText& GUI3DDebugText() const { return *debugText_; }
    /// At most one of the two is there.
    AudioBasicReverb* BasicReverb() const { return basicReverb_; }
    AudioDynamicReverb* DynamicReverb() const { return dynamicReverb_; }
    std::shared_ptr<AudioRTPCXProvider> DefaultRTPCXProvider;
    /// Never null, perhaps empty.
    std::shared_ptr<SoundBank> GloablSoundBank;

    void OnFocusChange(bool focus);
    /// The listener leapt: everybody in the slow set has its turn at once.
    void OnMovingTooFast(engine::Vector3 newPos);
    /// Another speaker (true), or another mode of it. Voices whose sound ended with the old one go on.
    void OnAudioDeviceChange(bool changed);
    void ChangeSpeakerMode(engine::SpeakerMode mode);
    /// Whether the audio clock has gone on since the last frame.
    bool DSPTimeMoved() const;
    /// Nobody is kept going any more.
    void ClearAllSets();
    /// Told of what happens to voices. It keeps nothing; whoever looks for a fault lets it fill the `Logger`.
    static void Log(std::string_view, const AudioAsset* = nullptr, const engine::Tracked* = nullptr) {}

private:
    void OnFrame(float seconds) override;
    void OnStep(float seconds) override;
    void OnLateFrame(float seconds) override;
    void OnFocus(bool focused) override { OnFocusChange(focused); }
    void OnDestroy() override;

    void Build(std::shared_ptr<AudioConfig> config);
    void SlowUpdate(float seconds, bool all);
    void FixedUpdate(float seconds);
    void FindFloorPoint();
    /// While nothing can be heard, short sounds would pile up.
    bool StandsStill() const;

    static inline engine::Ref<AudioManager> instance_;

    std::array<UpdateSet, 4> sets_;
    std::array<std::shared_ptr<AudioVolume>, 6> settingsVolumes_;
    std::shared_ptr<AudioConfig> config_;
    AudioClock clock_;
    std::unique_ptr<AudioReferenceManager> references_;
    std::unique_ptr<AudioLogger> logger_;
    std::unique_ptr<AudioGUI3DDebugText> debugText_;
    AudioGUI* gui_ = nullptr;
    AudioPool* pool_ = nullptr;  // its own objects, which go with it
    AudioListenerController* listener_ = nullptr;
    GlobalAudioController* global_ = nullptr;
    AudioBasicReverb* basicReverb_ = nullptr;
    AudioDynamicReverb* dynamicReverb_ = nullptr;

    engine::Ref<engine::Camera> camera_;
    engine::Vector3 listenerPosition_, floorPoint_;

    float slowTimer_ = 1;  ///< seconds up to the next slow cycle
    double slowBegan_ = 0;
    float slowDelta_ = 0;
    std::size_t slowNext_ = 0, slowBatch_ = 0;

    double lastDSPTime_ = 0, dspMovedAt_ = 0;
    std::vector<VoiceRef> outOfFocus_;
};

}  // namespace Sonwick
