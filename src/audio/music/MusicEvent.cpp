/*
 * Starts the voices of a section's layers, or of a stinger, and then steers them as one group.
 * Every voice gets the same `fader_`, so one value moves the volume of them all. Voices can end by
 * themselves, so a reference is tested before it is followed. Whether the event is alive and how
 * far it has come are read from the first voice alone.
 */
#include "audio/music/MusicEvent.h"

#include "audio/AudioManager.h"
#include "audio/assets/SoundCue.h"
#include "audio/voices/AudioSourceController.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"

namespace Sonwick {

bool MusicEvent::Start(AudioAsset& asset, double delay, const char* kind)
{
    PlaySettings settings;
    settings.delay = delay;
    settings.volumes = {fader_};
    SoundCue* cue = asset.TryGetCue();
    // An asset without a cue gives an empty reference and so takes the same error path as a failed
    // start.
    const VoiceRef voice = cue ? AudioManager::Play(cue, settings) : VoiceRef();
    if (!voice) {
        engine::Log::Error(std::string("No Audio Source in ") + kind, asset.Id());
        return false;
    }
    voices_.push_back(voice);
    return true;
}

bool MusicEvent::Play(double delay)
{
    for (const auto& layer : layers_)
        if (!layer || !Start(*layer, delay, "Music Event")) {
            // Layers started before the one that failed are stopped, so that no part of the
            // section sounds alone.
            for (const VoiceRef& voice : voices_)
                voice.Stop();
            voices_.clear();
            return false;
        }
    return true;
}

bool MusicEvent::PlayStinger(double delay)
{
    if (stinger_)
        return Start(*stinger_, delay, "Stinger Event");
    engine::Log::Error("No Audio Asset in Stinger Event");
    return false;
}

void MusicEvent::Pause()
{
    for (const VoiceRef& voice : voices_)
        if (voice)
            voice->Pause(true);
}

void MusicEvent::Resume()
{
    for (const VoiceRef& voice : voices_)
        if (voice && voice->State() == AudioSourceController::AudioState::Standby)
            voice->Play();
}

void MusicEvent::FadeOut()
{
    for (const VoiceRef& voice : voices_)
        if (voice)
            voice->FadeOut();
}

void MusicEvent::ScheduleStop(double dspTime)
{
    for (const VoiceRef& voice : voices_)
        if (voice)
            voice->SetScheduledEndTime(dspTime, true);
}

engine::Task<void> MusicEvent::SyncPointFade(std::shared_ptr<MusicEvent> event, engine::Curve curve, float duration)
{
    // With a duration of 1 and frames of 0.4 seconds the curve is read at 0, 0.4 and 0.8 but not
    // at 1, hence the final 0 after the loop. A duration of 0 skips the loop and silences the
    // event at once.
    for (float passed = 0; passed < duration; passed += engine::Time::UnscaledDelta()) {
        event->fader_->SetValue(curve.Evaluate(engine::Clamp01(passed / duration)));
        co_await engine::NextFrame();
    }
    event->fader_->SetValue(0);
    event->FadeOut();
}

bool MusicEvent::IsAlive() const
{
    return !voices_.empty() && voices_.front().IsPlaying();
}

double MusicEvent::GetTimeElapsed() const
{
    const AudioSourceController* voice = First();
    return voice && voice->HasSource() ? voice->SourceTime() : 0;
}

}  // namespace Sonwick
