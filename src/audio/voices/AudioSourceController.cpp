/*
 * Runs one voice from its start to its end: choosing clip and volumes, waiting for a scheduled
 * start, fading, pausing, seeking and stopping. Starting a cue first gathers settings and volume
 * factors, then either borrows a source from the pool or leaves the voice hibernating, and at last
 * registers it with the reference manager. Stopping undoes this and hands back the source before
 * the voice itself. Handles compare the voice's play number with the one they saved, so they go
 * null once the voice is reset or reused. Times for starts and ends are on the DSP clock, while
 * play head and fades are in plain seconds.
 */
#include "audio/voices/AudioSourceController.h"

#include <algorithm>

#include "audio/AudioManager.h"
#include "audio/AudioUtil.h"
#include "audio/assets/AudioBus.h"
#include "audio/assets/SoundCue.h"
#include "audio/assets/VoltageControlledAmplifier.h"
#include "audio/effects/AudioOcclusion.h"
#include "audio/effects/EngineFilters.h"
#include "audio/voices/AudioClock.h"
#include "audio/voices/AudioPool.h"
#include "audio/voices/AudioReferenceManager.h"
#include "audio/voices/AudioSourceRefs.h"
#include "engine/app/Runtime.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/objects/SceneObject.h"
#include "engine/sound/SoundClip.h"

namespace Sonwick {

using engine::Log;

namespace {

std::string Prefix(const AudioSourceController& voice)
{
    return "AudioSourceController " + voice.Object().Name();
}

// Skips null and volumes already in the list, so a volume that both cue and bus use counts once.
// At 0.5 it would otherwise be multiplied in twice and give 0.25.
void AddOnce(AudioVolumes& volumes, std::shared_ptr<const IAudioVolume> volume)
{
    if (volume && std::ranges::none_of(volumes, [&](const auto& one) { return one->IsSame(*volume); }))
        volumes.push_back(std::move(volume));
}

}  // namespace

AudioSourceController::AudioSourceController() = default;
AudioSourceController::~AudioSourceController() = default;

// --- Starting

bool AudioSourceController::Play(SoundCue& cue, const PlaySettings& settings, bool virtualize)
{
    // Must come before anything takes a VoiceRef to this play, such as the alarm in PlayInternal,
    // since the handle copies the number.
    ++play_;
    cue_ = &cue;
    owner_ = settings.owner;
    follow_ = settings.follow;
    Object().SetPosition(settings.position);
    Object().SetRotation({});
    Follow();
    xProvider_ = settings.xProvider ? settings.xProvider : cue.RTPCXProvider.get();
    rtpc_ = settings.rtpc;
    getX_ = settings.getX;
    // A pitch of 1 leaves ScriptablePitch unset, so the voice's own pitch_ still applies.
    if (settings.pitch != 1)
        ScriptablePitch = settings.pitch;
    // A delay in the settings wins over the cue's; 0 there falls back on the cue. On failure
    // ResetController also takes back the update registration that SetupController may have made.
    if (!SetupController(settings, virtualize) ||
        !PlayInternal(settings.delay > 0 ? settings.delay : cue.Delay, virtualize)) {
        ResetController();
        return false;
    }
    for (const auto& vca : cue.VCAs) {
        if (!vca)
            continue;
        // Done only after a successful start. Normalizing takes precedence over limit and
        // cooldown, and an amplifier that uses none of the three is not told of the voice.
        if (vca->NormalizeAgainstSum > 0) {
            vca->RegisterASC(*this);
            AddOnce(volumes_, vca->Normalizer);
            vca->CalculateNormalizer(engine::Time::UnscaledDelta());
        } else if (vca->VoiceLimit > 0 || vca->Cooldown > 0) {
            vca->RegisterASC(*this);
        }
    }
    return true;
}

bool AudioSourceController::SetupController(const PlaySettings& settings, bool virtualize)
{
    SoundCue& cue = *cue_;
    clip_ = settings.clip ? settings.clip : cue.Clip;
    bus_ = cue.Bus;
    if (!clip_ || !bus_) {
        Log::Error(Prefix(*this) + " can't set up because currentCue is null, or its clip or bus is null!", cue.Id());
        return false;
    }
    loop_ = cue.Loop;
    Priority = cue.Priority;

    settingsVol_ = AudioManager::GetAudioSettingsVolume(bus_->AudioSettingsGroup);
    const AudioManager& manager = *AudioManager::Instance();
    volumes_.clear();
    for (const auto& volume : {cue.Volume, bus_->BusVolume, manager.MasterVolume, manager.GlobalMuteVolume})
        AddOnce(volumes_, volume);
    AddOnce(volumes_, settingsVol_);
    for (const auto& volume : settings.volumes)
        AddOnce(volumes_, volume);
    for (const auto& vca : cue.VCAs)
        if (vca)
            AddOnce(volumes_, vca->Volume);

    // A negative fade in stands for the cue's own. A fade of 2 seconds starts the timer at -2 with
    // the level at 0; without one, fadeVol_ keeps the 1 it got from the reset.
    fadeInTime_ = settings.fadeIn >= 0 ? settings.fadeIn : cue.FadeIn;
    fadeOutTime_ = fadeOutLength_ = cue.FadeOut;
    if (fadeInTime_ > 0) {
        fadeVol_ = 0;
        fadeTimer_ = -fadeInTime_;
    }
    playHead_ = cue.RandomTime ? float(clip_->Length() * AudioUtil::RandomDouble()) : cue.Offset;
    attenuationVol_ = engine::Clamp01(cue.Attenuation.Term.GetValue(this).Value);
    SetupOcclusion();
    rtpc_ = rtpc_ && cue.HasRTPC();
    PerformRTPC(rtpc_, engine::Time::UnscaledDelta());
    // Has to follow the fade, attenuation and curve steps above, because it multiplies what they
    // leave behind.
    finalVolume_ = CalculateVolume();
    // Stays false even for a virtual voice, so that PlayInternal still enters the branch that
    // sends it into hibernation.
    asleep_ = false;
    AudioManager::RegisterBehaviour(virtualize ? AudioUpdateType::SlowUpdate : AudioUpdateType::LateUpdate, *this);
    return true;
}

// Shared by a fresh start and by going on after a pause. With a delay the voice waits in Standby,
// yet it may get its source now, so that the mixer can begin at the exact time instead of at the
// next update.
bool AudioSourceController::PlayInternal(double delay, bool virtualize)
{
    if (!cue_) {
        Log::Error(Prefix(*this) + " can't play internally because currentCue is null");
        return false;
    }
    if (delay > 0) {
        state_ = AudioState::Standby;
        scheduledStart_ = AudioClock::DSPTime() + delay;
        // The alarm holds a handle, not a pointer: if the voice has stopped or plays something
        // else by then, the handle is null and nothing happens.
        AudioClock::AddAlarm(AudioUpdateType::LateUpdate, scheduledStart_, [voice = VoiceRef(*this)](double) {
            if (voice)
                voice->OnScheduledStartTimeReached();
        });
    } else {
        SetPlaying();
    }
    if (!IsHibernating()) {
        // A virtual voice gets no source here, whichever way MayHibernate answers. It still counts
        // as a voice through the registration below.
        if (virtualize)
            Hibernate_VoiceLimiting(true);
        if (MayHibernate()) {
            HibernateInternal();
            Hibernate_Attenuation();
        } else if (!virtualize) {
            PlayAudioSource();
        }
    }
    AudioManager::Instance()->References().RegisterVoice(*cue_, *this);
    return true;
}

void AudioSourceController::SetPlaying()
{
    OnPlay.Raise(*this);
    state_ = AudioState::Playing;
    // With 0 nothing waits any more, so an alarm left over for the same start does nothing.
    scheduledStart_ = 0;
    playedDSPTime_ = playHeadDSPTime_ = AudioClock::DSPTime();
}

// An alarm can't be taken back, so the start is checked again here. If it moved from 10 to 12, the
// alarm at 10 finds the clock short of 12 and leaves the work to the later one. A held start is
// negative and fails the first test.
void AudioSourceController::OnScheduledStartTimeReached()
{
    // The start may have been moved or held meanwhile.
    if (scheduledStart_ > 0 && AudioClock::DSPTime() >= scheduledStart_ && state_ == AudioState::Standby)
        SetPlaying();
}

// --- The source

bool AudioSourceController::SetupAudioSource()
{
    // A source kept through a pause is used again. Otherwise a free one is asked for, and only
    // then one is taken from another voice; false means that there was none to be had.
    AudioPool& pool = AudioManager::Instance()->Pool();
    if (!source_)
        source_ = pool.GetAudioSource(*this);
    if (!source_)
        source_ = pool.StealSource(*this);
    if (!source_)
        return false;
    // Counts the clip only when the source had none, so setting up the same source twice adds one
    // use. ResetAudioSource takes back that one use by the same sign.
    if (!source_->Clip)
        AudioManager::Instance()->References().AddClipPlaying(clip_);
    source_->Clip = clip_;
    source_->MixerGroup = engine::Runtime::Current().mixer.AddGroup(bus_->MixerGroup);
    source_->StartTime = playHead_;
    for (const auto& filter : engineFilters_)
        if (filter)
            filter->SetFilter(source_);
    Apply();
    return true;
}

bool AudioSourceController::PlayAudioSource()
{
    if (!SetupAudioSource())
        return false;
    source_->PlayScheduled(state_ == AudioState::Standby ? scheduledStart_ : 0);
    return true;
}

// Without `free` the source is emptied but stays with the voice, ready for the next Play. The
// clip's use is given back before Reset, which clears the Clip field needed for it.
void AudioSourceController::ResetAudioSource(bool free)
{
    if (!source_)
        return;
    if (source_->Clip)
        AudioManager::Instance()->References().RemoveClipPlaying(source_->Clip);
    source_->Reset();
    for (const auto& filter : engineFilters_)
        if (filter)
            filter->SetFilter(nullptr);
    if (!free)
        return;
    AudioManager::Instance()->Pool().FreeAudioSource(*source_, *this);
    source_ = nullptr;
}

void AudioSourceController::Apply()
{
    // kUnset is -2, below the useful range of each value, so a scripted pan of -1 counts as set.
    const auto choose = [](float scripted, float own) { return scripted > kUnset ? scripted : own; };
    source_->Object().SetPosition(Object().Position());
    // A scripted volume skips fades, curves and the other factors, but not the settings slider:
    // 0.5 with a slider at 0.8 gives 0.4.
    source_->Volume = ScriptableVolume > kUnset ? engine::Clamp01(ScriptableVolume * AudioSettingsVol()) : finalVolume_;
    source_->Pitch = std::max(choose(ScriptablePitch, pitch_), 0.1f);
    source_->Pan = std::clamp(choose(ScriptablePan, pan_), -1.0f, 1.0f);
    source_->SpatialBlend = engine::Clamp01(choose(ScriptableSpatialBlend, spatialBlend_));
    source_->Spread = std::clamp(choose(ScriptableSpread, spread_), 0.0f, 360.0f);
    source_->Doppler = cue_ ? cue_->Doppler : 0;
    source_->Loop = loop_;
    source_->Priority = Priority;
    source_->SetFilters(filters_);
    source_->Apply();
}

// All factors multiply, so a single 0 silences the voice. Attenuation 0.5, fade 0.5 and a bus at
// 0.8, with the rest at 1, give 0.2. Factors above 1 can make up for lower ones, but the result
// ends at 1.
float AudioSourceController::CalculateVolume() const
{
    float volume = attenuationVol_ * fadeVol_ * rtpcVol_ * hibernationVol_;
    for (const auto& factor : volumes_)
        volume *= factor->Value();
    return engine::Clamp01(volume);
}

double AudioSourceController::SourceTime() const
{
    return source_ ? source_->PlayTime() : playHead_;
}

// --- Ending

void AudioSourceController::FadeOut(float seconds)
{
    OnFadeOut.RaiseAndClear(*this);
    if (seconds >= 0)
        fadeOutTime_ = seconds;
    if (!IsPlaying() || fadeOutTime_ <= 0) {
        Stop();
        return;
    }
    // A clip that doesn't loop can't fade for longer than it lasts: at second 9 of 10, a fade of 3
    // seconds is cut to 1.
    const float left = loop_ ? fadeOutTime_ : float(clip_->Length()) - playHead_;
    fadeOutLength_ = std::min(fadeOutTime_, left);
    // The timer starts in proportion to the present level, so a fade out during a fade in doesn't
    // jump. At level 0.5 and a length of 2 it starts at 1, which is half of the fade.
    if (fadeOutLength_ > 0)
        fadeTimer_ = fadeVol_ * fadeOutLength_;
    else
        Stop();
}

// The order matters: deregistering needs cue_, and OnStop callbacks can still read cue and clip,
// so both precede ResetController. The state changes before the callbacks, so a Stop from within
// one only warns. The voice goes back to the pool last, when nothing here touches it any more.
void AudioSourceController::Stop()
{
    if (state_ == AudioState::Stopped) {
        Log::Warning(Prefix(*this) + " can't stop because it's already stopped");
        return;
    }
    AudioManager* manager = AudioManager::Instance();
    if (cue_ && manager)
        manager->References().DeregisterVoice(*cue_, *this);
    state_ = AudioState::Stopped;
    OnStop.RaiseAndClear(*this);
    ResetController();
    if (!manager)
        return;
    ResetAudioSource(true);
    manager->Pool().FreeController(*this);
}

void AudioSourceController::ResetController()
{
    // Leaves both update sets, as the voice may be in either.
    AudioManager::DeregisterBehaviour(AudioUpdateType::LateUpdate, *this);
    AudioManager::DeregisterBehaviour(AudioUpdateType::SlowUpdate, *this);
    ++play_;  // from here on every handle reads as null
    state_ = AudioState::Stopped;
    cue_ = nullptr;
    clip_ = nullptr;
    bus_ = nullptr;
    owner_ = nullptr;
    follow_ = nullptr;
    xProvider_ = nullptr;
    getX_ = nullptr;
    loop_ = false;
    rtpc_ = true;
    Priority = 128;
    OriginAssets.clear();
    volumes_.clear();
    filters_.clear();
    engineFilters_ = {};
    bypassFilters_ = false;
    occlusion_ = nullptr;
    settingsVol_ = nullptr;
    // Factors return to 1, which changes nothing in the product, and the spatial values to 0.
    finalVolume_ = attenuationVol_ = fadeVol_ = rtpcVol_ = hibernationVol_ = pitch_ = 1;
    pan_ = spatialBlend_ = spread_ = 0;
    ScriptableVolume = ScriptablePitch = ScriptablePan = ScriptableSpatialBlend = ScriptableSpread = kUnset;
    playHead_ = lastPlayHead_ = 0;
    playHeadDSPTime_ = playedDSPTime_ = scheduledStart_ = scheduledEnd_ = 0;
    fadeTimer_ = fadeInTime_ = fadeOutTime_ = fadeOutLength_ = hibernationTimer_ = 0;
    asleep_ = Hibernated_VoiceLimiting = Hibernated_Forced = Hibernated_Attenuation = false;
    for (VoiceCallbacks* calls : {&OnStop, &OnFadeOut, &OnPlay, &OnPause, &OnHibernate, &OnWakeUp})
        calls->Clear();
    Object().SetLocalPosition({});
}

// --- Pausing, moving

void AudioSourceController::Pause(bool freeAudioSource)
{
    if (state_ == AudioState::Stopped) {
        Log::Warning(Prefix(*this) + " can't pause because it's stopped.");
        return;
    }
    bool paused = false;
    if (IsPlaying()) {
        state_ = AudioState::Standby;
        paused = true;
    }
    const double now = AudioClock::DSPTime();
    if (scheduledStart_ > now) {
        // Holds the remaining wait as a negative number: a start at 15 paused at 12 becomes -3,
        // and Play turns that into a delay of 3. Pausing again leaves it alone, since it is no
        // longer later than now.
        scheduledStart_ = now - scheduledStart_;
        paused = true;
    }
    if (paused)
        OnPause.Raise(*this);
    // Giving up the source also gives up the place among the asset's voices; PlayInternal
    // registers it again.
    if (freeAudioSource && cue_)
        AudioManager::Instance()->References().DeregisterVoice(*cue_, *this);
    ResetAudioSource(freeAudioSource);
}

bool AudioSourceController::Play()
{
    if (state_ != AudioState::Standby) {
        Log::Warning(Prefix(*this) + " can't play because its State is not Standby.");
        return false;
    }
    return PlayInternal(scheduledStart_ < 0 ? -scheduledStart_ : 0, VirtualizeTest());
}

void AudioSourceController::SeekTo(float seconds)
{
    const float length = clip_ ? float(clip_->Length()) : 0;
    if (length <= 0)
        return;
    // A time beyond the end wraps around: 12 seconds into a clip of 10 lands at 2.
    playHead_ = AudioUtil::Modulo(seconds, length);
    playHeadDSPTime_ = AudioClock::DSPTime();
    if (source_) {
        // StartTime serves a sound that isn't playing yet, SetTime one that is.
        source_->StartTime = playHead_;
        source_->SetTime(playHead_);
    }
}

bool AudioSourceController::SetScheduledStartTime(double dspTime, bool moveEnd, bool skipFadeOut)
{
    if (state_ != AudioState::Standby || PlayHeadMoving() || dspTime < AudioClock::DSPTime())
        return false;
    const double moved = scheduledStart_ > 0 ? dspTime - scheduledStart_ : 0;
    // Set before the end is moved, because SetScheduledEndTime compares with it. Moving a start
    // from 10 to 12 takes an end at 20 to 22.
    scheduledStart_ = dspTime;
    if (source_)
        source_->SetScheduledStartTime(dspTime);
    AudioClock::AddAlarm(AudioUpdateType::LateUpdate, dspTime, [voice = VoiceRef(*this)](double) {
        if (voice)
            voice->OnScheduledStartTimeReached();
    });
    if (moveEnd && scheduledEnd_ > 0)
        SetScheduledEndTime(scheduledEnd_ + moved, skipFadeOut);
    return true;
}

bool AudioSourceController::SetScheduledEndTime(double dspTime, bool skipFadeOut)
{
    // An end must lie after the start; 0 is let through because it cancels the end.
    if (state_ == AudioState::Stopped || (dspTime != 0 && dspTime <= scheduledStart_))
        return false;
    scheduledEnd_ = dspTime;
    // Only an end without a fade goes to the source; otherwise the time is just kept in
    // scheduledEnd_.
    if (skipFadeOut && source_)
        source_->SetScheduledEndTime(dspTime);
    return true;
}

bool AudioSourceController::IsScheduledToPlay() const
{
    return state_ == AudioState::Standby && scheduledStart_ > AudioClock::DSPTime();
}

void AudioSourceController::ChangeTransformToFollow(const engine::SceneObject* object)
{
    if (state_ == AudioState::Stopped)
        Log::Warning("can't change FollowTransform for a stopped ASC!");
    else
        follow_ = object;
}

// --- Whose it is

bool AudioSourceController::IsOwner(const engine::Tracked* owner) const
{
    // Without an owner given, only a voice that was started without one matches. An id other than
    // 0 with an empty reference means that the owner has gone, which HasLostOwner relies on.
    return owner ? owner_ == owner : owner_.Id() == 0;
}

bool AudioSourceController::HasLostOwner() const
{
    return owner_.Id() != 0 && (!owner_ || owner_->IsDestroyed());
}

void AudioSourceController::AddVolume(std::shared_ptr<const IAudioVolume> volume, const engine::Tracked* owner)
{
    if (IsOwner(owner))
        AddOnce(volumes_, std::move(volume));
    else
        Log::Error(Prefix(*this) + " can't add volume because the owner doesn't match!");
}

void AudioSourceController::RemoveVolume(const IAudioVolume& volume, const engine::Tracked* owner)
{
    if (IsOwner(owner))
        std::erase_if(volumes_, [&](const auto& one) { return one->IsSame(volume); });
    else
        Log::Error(Prefix(*this) + " can't remove volume because the owner doesn't match!");
}

// --- Handles and callbacks

VoiceRef::VoiceRef(AudioSourceController& voice) : voice_(&voice), play_(voice.PlayNumber()) {}

// Needs both checks: the voice object may be gone, or it may live on under another play number.
AudioSourceController* VoiceRef::Get() const
{
    AudioSourceController* voice = voice_.Get();
    return voice && voice->PlayNumber() == play_ ? voice : nullptr;
}

bool VoiceRef::IsPlaying() const
{
    const AudioSourceController* voice = Get();
    return voice && voice->State() != AudioSourceController::AudioState::Stopped;
}

void VoiceRef::Stop() const
{
    if (IsPlaying())
        Get()->Stop();
}

int VoiceCallbacks::Add(Call call)
{
    calls_.push_back({++lastId_, std::move(call)});
    return lastId_;
}

void VoiceCallbacks::Remove(int id)
{
    std::erase_if(calls_, [id](const Entry& entry) { return entry.id == id; });
}

void VoiceCallbacks::Raise(AudioSourceController& voice) const
{
    // They may add and remove some.
    const std::vector<Entry> calls = calls_;
    // An exception from one callback is logged and the others are still called.
    for (const Entry& entry : calls)
        try {
            entry.call(voice);
        } catch (...) {
            Log::CurrentException("Telling of a voice", voice.Id());
        }
}

// Takes the entries out before calling them, so each is called once even if a callback raises the
// same event again. Those added meanwhile go into the emptied list.
void VoiceCallbacks::RaiseAndClear(AudioSourceController& voice)
{
    VoiceCallbacks last;
    last.calls_.swap(calls_);
    last.Raise(voice);
}

}  // namespace Sonwick
