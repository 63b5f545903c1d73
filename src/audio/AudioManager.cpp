/*
 * Sets up the audio system, decides whether a cue may start, and drives whatever has registered
 * for updates. Initialize creates the one instance and Build makes its parts; without an instance
 * the static calls log an error or do nothing. Play takes a cue through the tests of clock,
 * cooldown and voice limits before it asks the pool for a controller. OnFrame runs the Update and
 * slow sets, OnStep the fixed one and OnLateFrame the late one, which ends by noting the audio
 * clock that DSPTimeMoved and StandsStill compare against afterwards.
 */
#include "audio/AudioManager.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "audio/AudioLogger.h"
#include "audio/SoundBank.h"
#include "audio/assets/AudioConfig.h"
#include "audio/assets/SoundCue.h"
#include "audio/assets/VoltageControlledAmplifier.h"
#include "audio/effects/AudioBasicReverb.h"
#include "audio/effects/AudioDynamicReverb.h"
#include "audio/music/MusicManager.h"
#include "audio/scene/AudioGUI.h"
#include "audio/voices/AudioListenerController.h"
#include "audio/voices/AudioPool.h"
#include "audio/voices/AudioReferenceManager.h"
#include "audio/voices/AudioSourceController.h"
#include "audio/voices/GlobalAudioController.h"
#include "engine/app/Runtime.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/objects/World.h"
#include "engine/view/Camera.h"

namespace Sonwick {

using engine::Time;
using engine::Vector3;

namespace {

constexpr float kSlowCycle = 1;      // seconds between two slow cycles
constexpr int kLeastChunks = 30;     // frames over which one is spread, at least
constexpr double kStandstill = 0.1;  // seconds after which the audio clock counts as stopped

const char* NameOf(AudioSettingsGroupType type)
{
    constexpr const char* kNames[] = {"SFX", "Music", "VO", "UI", "Environment", "Foley"};
    const auto index = std::size_t(type);
    // A value beyond the names gives "?" instead of reading past the array.
    return index < std::size(kNames) ? kNames[index] : "?";
}

std::string NameOf(const engine::Tracked* object)
{
    return object ? object->Name() : "null";
}

}  // namespace

// --- Beginning and end

AudioManager::AudioManager() : references_(std::make_unique<AudioReferenceManager>())
{
    // Each group needs an object of its own; filling the array with one shared pointer would tie
    // all the sliders together.
    for (auto& volume : settingsVolumes_)
        volume = std::make_shared<AudioVolume>();
}

AudioManager::~AudioManager() = default;

engine::Event<>& AudioManager::OnAudioManagerInitialized()
{
    // Made on first use, so listeners can subscribe before there is a manager.
    static engine::Event<> event;
    return event;
}

void AudioManager::ResetStatics()
{
    // Only forgets the manager and the listeners; the object itself is not destroyed here.
    instance_ = nullptr;
    OnAudioManagerInitialized().Clear();
}

void AudioManager::Initialize(std::shared_ptr<AudioConfig> config)
{
    if (instance_) {
        engine::Log::Warning("Can't initialize a new AudioManager because one already exists.");
        return;
    }
    auto& manager = engine::World::Current().LastingScene().Create("Audio Manager").Add<AudioManager>();
    // Set before Build, because RegisterBehaviour does nothing without an instance, and a part
    // that registers while it is being built would be left out.
    instance_ = &manager;
    manager.Build(config ? std::move(config) : std::make_shared<AudioConfig>());
    OnAudioManagerInitialized().Raise();
    // Listeners are called once and dropped; one that subscribes after this point isn't told of
    // this start.
    OnAudioManagerInitialized().Clear();
}

void AudioManager::Build(std::shared_ptr<AudioConfig> config)
{
    engine::Scene& lasting = engine::World::Current().LastingScene();
    config_ = std::move(config);
    // Both begin at the present time. Left at 0, they would make the first slow delta as long as
    // the program has run, and StandsStill could be true before the audio clock had a chance to
    // move.
    slowBegan_ = dspMovedAt_ = Time::Real();
    logger_ = std::make_unique<AudioLogger>(config_->AudioLoggerSize);
    DefaultRTPCXProvider = config_->DefaultRTPCXProvider;
    global_ = &lasting.Create("Global Audio Controller").Add<GlobalAudioController>();
    listener_ = &lasting.Create("Audio Listener").Add<AudioListenerController>();
    listener_->Initialize(config_->AutoFollowMainCamera, config_->AudioPlayerCullingDistance,
                          config_->AudioPlayerCullingSize);
    Listen(listener_->OnMovingTooFast1, &AudioManager::OnMovingTooFast);
    pool_ = &Object().AddChild("Audio Pool").Add<AudioPool>();
    pool_->Initialize(config_->SourcePoolSize, config_->ControllerPoolSize);
    if (const auto& reverb = config_->ReverbConfig; reverb && reverb->Basic) {
        basicReverb_ = &Object().AddChild("Reverb").Add<AudioBasicReverb>();
    } else if (reverb) {
        dynamicReverb_ = &Object().AddChild("Reverb").Add<AudioDynamicReverb>();
        dynamicReverb_->Initialize(reverb);
    }
    lasting.Create("Music Manager").Add<MusicManager>();
    gui_ = &AudioGUI::Create(Object());
    debugText_ = std::make_unique<AudioGUI3DDebugText>();
    // An empty bank stands in for a missing one, so other code can use the pointer without a test.
    GloablSoundBank = config_->GlobalSoundBank ? config_->GlobalSoundBank : std::make_shared<SoundBank>();
    GloablSoundBank->LoadBank();
    if (engine::Runtime::Exists()) {
        engine::Runtime::Current().mixer.SetSpeakers(config_->SpeakerMode);
        Listen(engine::Runtime::Current().mixer.onDeviceChanged, &AudioManager::OnAudioDeviceChange);
    }
}

void AudioManager::OnDestroy()
{
    // Only the registered instance cleans up. The sets are emptied before the bank is unloaded, so
    // that they hold no behaviours when its assets go.
    if (instance_ != this)
        return;
    ClearAllSets();
    GloablSoundBank->UnloadBank();
    instance_ = nullptr;
}

void AudioManager::ClearAllSets()
{
    for (UpdateSet& set : sets_)
        set.Clear();
}

// --- Playing

bool AudioManager::DSPTimeMoved() const
{
    return AudioClock::DSPTime() > lastDSPTime_;
}

bool AudioManager::StandsStill() const
{
    // If the clock was last seen moving at 10.00 s of real time, it doesn't stand still at 10.05 s
    // but does at 10.20 s, provided it hasn't moved since. The delay bridges frames that are
    // shorter than one step of the audio clock.
    return !DSPTimeMoved() && Time::Real() - dspMovedAt_ > kStandstill;
}

float AudioManager::EstimateAttenuation(const SoundCue& cue, const PlaySettings& settings)
{
    // The attenuation term is evaluated on a controller, so the pool's utility one is moved to the
    // place in question. It is shared by all estimates, and its position means nothing after the
    // call. An object to follow takes precedence over the fixed position.
    pool_->UtilASC().Object().SetPosition(settings.follow ? settings.follow->Position() : settings.position);
    return engine::Clamp01(cue.Attenuation.Term.GetValue(&pool_->UtilASC()).Value);
}

VoiceRef AudioManager::Play(SoundCue* cue, const PlaySettings& settings)
{
    AudioManager* manager = Instance();
    if (!manager) {
        engine::Log::Error("AudioManager.Play(" + NameOf(cue) + "," + NameOf(settings.owner) +
                           ") cannot excute because AudioManager is not initialized yet!");
        return {};
    }
    if (!cue) {
        engine::Log::Error("AudioManager.Play() can't play because the cue is null. owner: " + NameOf(settings.owner));
        return {};
    }
    const double now = AudioClock::DSPTime();
    // A loop may start while the clock stands still, but other cues are dropped. False from
    // CheckIfCooldown means that the cue is still cooling down.
    if ((!cue->Loop && manager->StandsStill()) || !manager->References().CheckIfCooldown(*cue, now))
        return {};

    using Behavior = VoiceLimitBehaviorType;
    Behavior behavior = settings.voiceLimitBehavior;
    const float attenuation = manager->EstimateAttenuation(*cue, settings);
    // Asks whether the voice limit of a cue or VCA leaves room. The behaviour is shared between
    // the calls: an answer other than None replaces it and holds for the assets that follow. Once
    // it is something other than None or VirtualizeMostAttenuated, the remaining limits are not
    // tested, and the same goes for such a behaviour given in the settings.
    const auto mayPlay = [&](const IVirtualizable& asset) {
        if (behavior != Behavior::None && behavior != Behavior::VirtualizeMostAttenuated)
            return true;
        bool allowed = true;
        Behavior answer = Behavior::None;
        manager->References().VoiceLimitingTest(asset, attenuation, allowed, answer);
        if (answer != Behavior::None)
            behavior = answer;
        return allowed;
    };
    if (!mayPlay(*cue))
        return {};
    // Every VCA of the cue has to agree. The first one that refuses ends the attempt, before a
    // controller has been taken from the pool.
    for (const auto& vca : cue->VCAs) {
        if (!vca)
            continue;
        if (!manager->References().CheckIfCooldown(*vca, now)) {
            Log("tried to play but is still on cooldown", vca.get());
            return {};
        }
        if (!mayPlay(*vca))
            return {};
    }

    AudioSourceController* voice = manager->Pool().GetController(cue->Loop);
    // If a limit was answered with VirtualizeMostAttenuated, or the settings asked for it, the
    // controller is told so by the last argument.
    if (voice && voice->Play(*cue, settings, behavior == Behavior::VirtualizeMostAttenuated))
        return VoiceRef(*voice);
    engine::Log::Info("AudioManager.Play(" + NameOf(cue) + "," + NameOf(settings.owner) +
                      ") tried to play but couldn't.");
    // A controller that was taken but didn't start is handed back; null means that the pool had
    // none to give.
    if (voice)
        manager->Pool().FreeController(*voice);
    return {};
}

// --- Volumes

std::shared_ptr<AudioVolume> AudioManager::GetAudioSettingsVolume(AudioSettingsGroupType type)
{
    const AudioManager* manager = Instance();
    if (!manager) {
        engine::Log::Error(
            fmt::format("AudioManager.GetAudioSettingsVolume({}) cannot excute because AudioManager is "
                        "not initialized yet!",
                        NameOf(type)));
        return nullptr;
    }
    if (std::size_t(type) < manager->settingsVolumes_.size())
        return manager->settingsVolumes_[std::size_t(type)];
    engine::Log::Error(
        fmt::format("AudioManager.GetAudioSettingsVolume({}) will return null because the type "
                    "specified is not found",
                    int(type)));
    return nullptr;
}

void AudioManager::ChangeAudioSettingsVolume(AudioSettingsGroupType type, float volume)
{
    const AudioManager* manager = Instance();
    if (!manager)
        engine::Log::Error(
            fmt::format("AudioManager.ChangeAudioSettingsVolume({}, {}) cannot excute because "
                        "AudioManager is not initialized yet!",
                        NameOf(type), volume));
    else if (std::size_t(type) < manager->settingsVolumes_.size())
        manager->settingsVolumes_[std::size_t(type)]->SetValue(engine::Clamp01(volume));
}

// --- Updates

void AudioManager::RegisterBehaviour(AudioUpdateType type, IAudioBehaviour& behaviour)
{
    // This shared_ptr points to the behaviour but owns nothing, and its use count is 0. It neither
    // keeps the behaviour alive nor shows that it has gone.
    RegisterBehaviour(type, std::shared_ptr<IAudioBehaviour>(std::shared_ptr<void>(), &behaviour));
}

void AudioManager::RegisterBehaviour(AudioUpdateType type, const std::shared_ptr<IAudioBehaviour>& behaviour)
{
    if (AudioManager* manager = Instance())
        manager->sets_[std::size_t(type)].Add(behaviour);
}

void AudioManager::DeregisterBehaviour(AudioUpdateType type, const IAudioBehaviour& behaviour)
{
    if (AudioManager* manager = Instance())
        manager->sets_[std::size_t(type)].Remove(behaviour);
}

// Everything here runs on the player's clock: what has begun to fade out goes on while the game is paused.

void AudioManager::OnFrame(float)
{
    const float seconds = Time::UnscaledDelta();
    listener_->UpdateListener();
    // At scale 0 the fixed set is driven from here with the real frame time; at any other scale
    // OnStep does it, so it isn't run twice.
    if (Time::Scale() == 0)  // there are no steps
        FixedUpdate(seconds);
    sets_[std::size_t(AudioUpdateType::Update)].Update(&IAudioBehaviour::AudioUpdate, seconds);
    SlowUpdate(seconds, false);
    pool_->AudioUpdate();
    clock_.FireAlarms(AudioUpdateType::Update);
}

void AudioManager::OnStep(float seconds)
{
    FixedUpdate(seconds);
}

void AudioManager::FixedUpdate(float seconds)
{
    sets_[std::size_t(AudioUpdateType::FixedUpdate)].Update(&IAudioBehaviour::AudioFixedUpdate, seconds);
    clock_.FireAlarms(AudioUpdateType::FixedUpdate);
}

void AudioManager::OnLateFrame(float)
{
    const float seconds = Time::UnscaledDelta();
    sets_[std::size_t(AudioUpdateType::LateUpdate)].Update(&IAudioBehaviour::AudioLateUpdate, seconds);
    if (dynamicReverb_)  // a room changes with the game
        dynamicReverb_->UpdateReverb(Time::Delta());
    if (basicReverb_)
        basicReverb_->UpdateReverb(Time::Delta());
    FindFloorPoint();
    references_->AudioLateUpdate();
    clock_.FireAlarms(AudioUpdateType::LateUpdate);
    clock_.FirePlayHeadAlarms();
    // Comes last, so that until the next late frame DSPTimeMoved compares with the clock as it was
    // here. Any difference counts, so a clock that was set back is followed too.
    if (const double now = AudioClock::DSPTime(); now != lastDSPTime_) {
        lastDSPTime_ = now;
        dspMovedAt_ = Time::Real();
    }
}

/// Each member has its turn once in a cycle, which is spread over the frames of a second.
void AudioManager::SlowUpdate(float seconds, bool all)
{
    UpdateSet& set = sets_[std::size_t(AudioUpdateType::SlowUpdate)];
    if (slowTimer_ > 0) {
        // Registrations are taken in while waiting, not while slowNext_ is walking through the
        // members.
        set.ApplyChanges();
        slowTimer_ -= seconds;
        if (slowTimer_ > 0)
            return;
        const float delta = Time::SmoothDelta();
        constexpr float kRounding = 0.01f;  // 60 frames a second are a little less in a float
        // About one chunk per frame of a second, but at least 30 and at most 1000. At 60 frames a
        // second there are 60 chunks; at 20 there are 30; a delta of 0 gives 30 as well.
        const int chunks = std::max(delta > 0 ? int(std::min(1 / delta + kRounding, 1000.0f)) : 0, kLeastChunks);
        slowNext_ = 0;
        // Rounded up so that nobody is left over: 100 members in 60 chunks give (100 + 59) / 60 =
        // 2 per frame, which is done after 50 frames. An empty set gives 0 and the loop below ends
        // at once.
        slowBatch_ = (set.Members().size() + std::size_t(chunks) - 1) / std::size_t(chunks);
        // Real time since the previous cycle began, the same for every member of this one. It
        // holds the spreading as well as the wait: in the example above about 0.8 s and 1 s, so
        // 1.8 s.
        slowDelta_ = float(Time::Real() - slowBegan_);
        slowBegan_ = Time::Real();
    }
    for (std::size_t count = 0; slowNext_ < set.Members().size(); ++count) {
        if (!all && count == slowBatch_)
            return;
        // The index moves on before the call, so a member that leads back into SlowUpdate isn't
        // served twice.
        UpdateSet::Call(*set.Members()[slowNext_++], &IAudioBehaviour::AudioSlowUpdate, slowDelta_);
    }
    // The wait begins only when the last member has had its turn.
    slowTimer_ = kSlowCycle;
}

void AudioManager::OnMovingTooFast(Vector3)
{
    SlowUpdate(Time::UnscaledDelta(), true);
}

// --- Surroundings

void AudioManager::OnFocusChange(bool focus)
{
    using Behavior = AudioConfig::OnApplicationFocusBehaviorType;
    // There is no configuration before Build, and focus may change earlier than that.
    if (!config_)
        return;
    Log(focus ? "OnApplicationFocus(true)" : "OnApplicationFocus(false)");
    if (config_->OnApplicationFocusBehavior == Behavior::Mute) {
        GlobalMuteVolume->SetValue(focus ? 1 : 0);
    } else if (config_->OnApplicationFocusBehavior == Behavior::Pause && !focus) {
        outOfFocus_.clear();
        // Works on a copy, since pausing a voice may change what the pool counts as playing.
        const std::vector<AudioSourceController*> playing = pool_->PlayingControllers();
        for (AudioSourceController* voice : playing)
            if (voice->IsPlaying()) {
                voice->Pause(true);
                outOfFocus_.emplace_back(*voice);
            }
    } else if (config_->OnApplicationFocusBehavior == Behavior::Pause) {
        // Only voices paused by the loss of focus are resumed, the last one first. One that has
        // gone or is no longer in Standby is left alone. Clearing the list afterwards keeps a
        // second gain of focus from starting them again.
        for (auto voice = outOfFocus_.rbegin(); voice != outOfFocus_.rend(); ++voice)
            if (*voice && (*voice)->State() == AudioSourceController::AudioState::Standby)
                (*voice)->Play();
        outOfFocus_.clear();
    }
}

void AudioManager::ChangeSpeakerMode(engine::SpeakerMode mode)
{
    // Kept in the configuration, so that OnAudioDeviceChange can give a new device the same mode.
    config_->SpeakerMode = mode;
    if (engine::Runtime::Exists())
        engine::Runtime::Current().mixer.SetSpeakers(mode);
}

void AudioManager::OnAudioDeviceChange(bool changed)
{
    Log(changed ? "OnAudioDeviceChange(true)" : "OnAudioDeviceChange(false)");
    // A new device has to be given the configured mode; with false only the voices are told.
    if (changed && engine::Runtime::Exists())
        engine::Runtime::Current().mixer.SetSpeakers(config_->SpeakerMode);
    const std::vector<AudioSourceController*> heard = pool_->ActuallyPlayingControllers();
    for (AudioSourceController* voice : heard)
        voice->OnDeviceChange();
}

Vector3 AudioManager::ListenerPosition()
{
    if (const AudioManager* manager = Instance())
        return manager->listenerPosition_;
    engine::Log::Error("trying to access ListenerPosition when the AudioManager has no instance!");
    return {};
}

void AudioManager::SetListenerPosition(Vector3 position)
{
    if (AudioManager* manager = Instance())
        manager->listenerPosition_ = position;
}

engine::Camera* AudioManager::ActiveCamera() const
{
    return camera_ ? camera_.Get() : engine::Camera::Main();
}

void AudioManager::SetActiveCamera(engine::Camera* camera)
{
    if (camera_ == camera)
        return;
    // Raised before the field changes: a listener gets the new camera as the argument, while
    // ActiveCamera still answers with the old one. Null goes back to the main camera.
    OnCameraChanged.Raise(camera);
    camera_ = camera;
}

void AudioManager::FindFloorPoint()
{
    const engine::Camera* camera = ActiveCamera();
    // Without a camera the old point stays, and CameraCenterRayFloorIntersect refuses to hand it
    // out.
    if (!camera)
        return;
    const Vector3 origin = camera->Object().Position();
    const Vector3 direction = camera->Object().Rotation() * Vector3{0, 0, 1};
    const Vector3 normal = config_->FloorNormal.Normalized();
    const float slope = Dot(normal, direction);
    // Cuts the line of sight with the plane through the world's origin. A camera at (0, 6, 0)
    // looking along (0, -0.6, 0.8) over a floor with normal (0, 1, 0) gets -6 / -0.6 = 10, so the
    // point is (0, 0, 8). A view parallel to the floor gives 0 and so the camera's own position;
    // one that looks away from it gives a negative distance and a point behind the camera.
    const float distance = std::abs(slope) > 1e-30f ? -Dot(normal, origin) / slope : 0;
    floorPoint_ = origin + direction * distance;
}

Vector3 AudioManager::CameraCenterRayFloorIntersect() const
{
    if (ActiveCamera())
        return floorPoint_;
    engine::Log::Warning(
        "CameraCenterRayFloorIntersect is queried but no ActiveCamera is set, Vector3.zero will be returned!");
    return {};
}

}  // namespace Sonwick
