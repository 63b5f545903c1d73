/*
 * Moves a voice on by one update, and puts it to sleep or wakes it. An awake voice gets late
 * updates and a sleeping one slow updates; both run DoUpdate, which checks for the end, fades,
 * moves the play head, follows its target and works out the volume. Three flags hold the reasons
 * to sleep: forced, the limit on voices, and attenuation. Only when none is left is the voice
 * woken, and it then needs a source again.
 */
#include <algorithm>
#include <cmath>

#include "audio/AudioManager.h"
#include "audio/assets/SoundCue.h"
#include "audio/effects/AudioOcclusion.h"
#include "audio/voices/AudioClock.h"
#include "audio/voices/AudioReferenceManager.h"
#include "audio/voices/AudioSourceController.h"
#include "audio/voices/AudioSourceRefs.h"
#include "engine/base/Log.h"
#include "engine/objects/SceneObject.h"
#include "engine/sound/SoundClip.h"

namespace Sonwick {

// --- One update

void AudioSourceController::AudioLateUpdate(float seconds)
{
    if (IsPlaying()) {
        // Above 0 it is falling asleep, below 0 waking; 0 means that no such fade runs, and with a
        // volume of 0 the falling asleep is complete.
        if (hibernationTimer_ != 0) {
            PerformFade(seconds, 1, hibernationTimer_, hibernationVol_);
        } else if (hibernationVol_ == 0) {
            HibernateInternal();
            DoUpdate(seconds);
            return;
        }
    }
    if (DoUpdate(seconds) && !Hibernated_Attenuation && MayHibernate())
        Hibernate_Attenuation();
}

void AudioSourceController::AudioSlowUpdate(float seconds)
{
    if (!DoUpdate(seconds))
        return;
    // Waking from this reason asks the voice limit again, which may leave another reason for the
    // test below.
    if (Hibernated_Attenuation && attenuationVol_ > HIBERNATE_THRESHOLD)
        WakeUp_Attenuation();
    else if (!Hibernated_Attenuation && MayHibernate())
        Hibernate_Attenuation();
    // If no source is to be had, the voice stays in the slow set and tries again next time.
    if (!Hibernated_Attenuation && !Hibernated_Forced && !Hibernated_VoiceLimiting)
        WakeUpInternal(false);
}

bool AudioSourceController::DoUpdate(float seconds)
{
    if (state_ == AudioState::Stopped)
        return false;
    // A sound that is still being read has a source that lives.
    const bool hasEnded = source_ && !source_->IsPlaying() && state_ != AudioState::Standby;
    if (hasEnded || !cue_) {
        Stop();
        return false;
    }
    if (IsPlaying() && !UpdateFade(seconds))
        return false;
    // Without the second test each update of the fade would warn and call FadeOut again.
    if (HasLostOwner() && !IsFadingOut()) {
        engine::Log::Warning("AudioSourceController " + Object().Name() + " lost its owner, fading out or stopping!");
        FadeOut();
        return state_ != AudioState::Stopped;
    }
    lastPlayHead_ = playHead_;
    if (IsPlaying() && !UpdatePlayHead())
        return false;
    // Moved first, since the attenuation and the curves may measure from the new place.
    Follow();
    const float attenuation = engine::Clamp01(cue_->Attenuation.Term.GetValue(this).Value);
    const float speed = cue_->Attenuation.Lerp;
    attenuationVol_ =
        speed > 0 ? engine::Lerp(attenuationVol_, attenuation, engine::Clamp01(seconds * speed)) : attenuation;
    // Runs before the occlusion is updated, so a curve over its level sees the one the last update
    // left.
    PerformRTPC(rtpc_, seconds);
    Priority = cue_->Priority;
    if (occlusion_)
        occlusion_->UpdateOcclusion(Object().Position());
    finalVolume_ = CalculateVolume();
    UpdateFilters(seconds);
    if (source_)
        Apply();
    return true;
}

bool AudioSourceController::UpdateFade(float seconds)
{
    // A fade out that reaches 0 now stops the voice only in the next update.
    if (fadeTimer_ != 0) {
        PerformFade(seconds, fadeTimer_ < 0 ? fadeInTime_ : fadeOutLength_, fadeTimer_, fadeVol_);
        return true;
    }
    if (fadeVol_ == 0) {
        Stop();
        return false;
    }
    // A clip of 10 seconds with a fade of 2 starts fading once the head has passed 8.
    if (!loop_ && fadeOutTime_ > 0 && PlayHeadMoving() && playHead_ > float(clip_->Length()) - fadeOutTime_)
        FadeOut();
    else if (scheduledEnd_ > 0 && AudioClock::DSPTime() >= scheduledEnd_)
        FadeOut();
    return state_ != AudioState::Stopped;
}

bool AudioSourceController::UpdatePlayHead()
{
    const double now = AudioClock::DSPTime();
    // Taken with a source too; otherwise all the time spent with one would be added at once when
    // it goes.
    const double passed = now - std::exchange(playHeadDSPTime_, now);
    if (source_) {
        playHead_ = float(source_->PlayTime());
        return true;
    }
    // Without a source the head is reckoned from the clock, so that a sleeping voice still goes
    // round or ends on time.
    playHead_ += float(passed) * (ScriptablePitch > kUnset ? ScriptablePitch : pitch_);
    const float length = float(clip_->Length());
    if (loop_ && length > 0) {
        playHead_ = std::fmod(playHead_, length);
    } else if (playHead_ >= length) {
        Stop();
        return false;
    }
    if (!Hibernated_Forced && !Hibernated_VoiceLimiting && !Hibernated_Attenuation)
        PlayAudioSource();
    return true;
}

void AudioSourceController::Follow()
{
    if (!follow_)
        return;
    Object().SetPosition(follow_->Position());
    Object().SetRotation(follow_->Rotation());
}

void AudioSourceController::PerformFade(float seconds, float duration, float& timer, float& volume)
{
    // A timer below 0 fades in and one above 0 fades out. With a duration of 2, -0.5 gives 0.75
    // and 1 gives 0.5.
    const bool fadesIn = timer < 0;
    timer += fadesIn ? seconds : -seconds;
    if (fadesIn ? timer >= 0 : timer <= 0) {
        timer = 0;
        volume = fadesIn ? 1 : 0;
    } else {
        volume = timer / duration + (fadesIn ? 1 : 0);
    }
}

void AudioSourceController::OnDeviceChange()
{
    if (IsPlaying() && source_ && !source_->IsPlaying())
        PlayInternal(-1, false);
}

// --- Not heard for now

bool AudioSourceController::MayHibernate() const
{
    return attenuationVol_ < HIBERNATE_THRESHOLD && cue_ && !cue_->DontAutoHibernate;
}

void AudioSourceController::Hibernate(bool& reason, bool immediate)
{
    if (state_ == AudioState::Stopped || reason)
        return;
    reason = true;
    if (IsHibernating())
        return;
    // This fade lasts one second from full volume, so the timer equals the volume and can start in
    // the midst of waking.
    if (immediate)
        HibernateInternal();
    else
        hibernationTimer_ = hibernationVol_;
}

void AudioSourceController::HibernateInternal()
{
    hibernationVol_ = 0;
    hibernationTimer_ = 0;
    ResetAudioSource(true);
    const bool wasAwake = !std::exchange(asleep_, true);
    AudioManager::DeregisterBehaviour(AudioUpdateType::LateUpdate, *this);
    AudioManager::RegisterBehaviour(AudioUpdateType::SlowUpdate, *this);
    if (wasAwake)
        OnHibernate.Raise(*this);
    AudioManager::Log("Hibernating!", cue_.Get(), this);
}

bool AudioSourceController::WakeUp(bool immediate)
{
    // Without this reason, true says only that the voice has not stopped, not that it is heard.
    if (state_ == AudioState::Stopped || !Hibernated_Forced)
        return state_ != AudioState::Stopped;
    Hibernated_Forced = false;
    Hibernated_VoiceLimiting = VirtualizeTest();
    return !Hibernated_VoiceLimiting && !Hibernated_Attenuation && WakeUpInternal(immediate);
}

bool AudioSourceController::WakeUp_VoiceLimiting(bool immediate)
{
    if (state_ == AudioState::Stopped || !Hibernated_VoiceLimiting)
        return state_ != AudioState::Stopped;
    Hibernated_VoiceLimiting = false;
    return !Hibernated_Forced && !Hibernated_Attenuation && WakeUpInternal(immediate);
}

void AudioSourceController::WakeUp_Attenuation()
{
    if (state_ == AudioState::Stopped || !Hibernated_Attenuation)
        return;
    Hibernated_Attenuation = false;
    Hibernated_VoiceLimiting = VirtualizeTest();
}

bool AudioSourceController::WakeUpInternal(bool immediate)
{
    // Must come first: on failure neither the fade nor the sets have been touched here.
    if (IsPlaying() && !source_ && !PlayAudioSource()) {
        AudioManager::Log("Waking up failed!", cue_.Get(), this);
        return false;
    }
    if (immediate) {
        hibernationVol_ = 1;
        hibernationTimer_ = 0;
    } else {
        // At a volume of 0.4 this is -0.6, from which the fade goes on without a jump; at 1 it is
        // 0.
        hibernationTimer_ = hibernationVol_ - 1;
    }
    const bool wasAsleep = std::exchange(asleep_, false);
    AudioManager::DeregisterBehaviour(AudioUpdateType::SlowUpdate, *this);
    AudioManager::RegisterBehaviour(AudioUpdateType::LateUpdate, *this);
    if (wasAsleep)
        OnWakeUp.Raise(*this);
    AudioManager::Log("Waking up!", cue_.Get(), this);
    return true;
}

bool AudioSourceController::VirtualizeTest()
{
    AudioReferenceManager& references = AudioManager::Instance()->References();
    if (cue_ && references.VirtualizeTest(*cue_, attenuationVol_))
        return true;
    return std::ranges::any_of(OriginAssets, [&](const AudioAsset* asset) {
        const auto* limited = dynamic_cast<const IVirtualizable*>(asset);
        return limited && references.VirtualizeTest(*limited, attenuationVol_);
    });
}

}  // namespace Sonwick
