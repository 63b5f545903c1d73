/*
 * Passes calls on to a shared run, which does the playing, so that copies of an event steer the
 * same voices. An event from the default constructor has no run: calls on it do nothing, and
 * queries answer false, null or an empty list.
 */
#include "audio/AudioEvent.h"

#include <algorithm>

#include "audio/AudioEventRun.h"
#include "audio/voices/AudioSourceController.h"

namespace Sonwick {

// The run must be held by a shared pointer, since it hands out shared pointers to itself when it
// plays. It is made even for an asset that it refuses, and its Play then does nothing.
AudioEvent::AudioEvent(AudioAsset* asset, const engine::Tracked* defaultOwner, IAudioRTPCXProvider* xProvider,
                       GetXFunc getX)
    : run_(std::make_shared<AudioEventRun>(asset, defaultOwner, xProvider, std::move(getX)))
{
}

bool AudioEvent::Initialized() const
{
    return run_ && run_->Initialized();
}

AudioAsset* AudioEvent::Asset() const
{
    return run_ ? run_->Asset() : nullptr;
}

void AudioEvent::Play(engine::Vector3 worldPosition, const engine::Tracked* owner, const engine::SceneObject* follow,
                      bool rtpc, float fadeIn, std::function<float()> intensity)
{
    if (run_)
        run_->Play(worldPosition, owner, follow, rtpc, fadeIn, std::move(intensity));
}

void AudioEvent::Stop(const StopSettings& settings)
{
    if (run_)
        run_->Stop(settings);
}

void AudioEvent::Pause()
{
    if (run_)
        run_->Pause();
}

void AudioEvent::Resume()
{
    if (run_)
        run_->Resume();
}

void AudioEvent::SeekTo(float seconds)
{
    // PlayingControllers gives a copy, so a voice that drops out of the run meanwhile doesn't
    // disturb the walk.
    for (const VoiceRef& voice : PlayingControllers())
        if (voice)
            voice->SeekTo(seconds);
}

bool AudioEvent::IsPlaying() const
{
    return run_ && run_->IsPlaying();
}

bool AudioEvent::Hibernating() const
{
    return run_ && run_->Hibernating();
}

bool AudioEvent::IsFadingOut() const
{
    // IsPlaying comes first because it is false without a run, which keeps a null run_ from being
    // dereferenced.
    return IsPlaying() &&
           std::ranges::any_of(run_->Voices(), [](const VoiceRef& voice) { return voice && voice->IsFadingOut(); });
}

bool AudioEvent::IsPlayingAndNotAllFadingOut() const
{
    // A scatter between two sounds plays without a voice, so an empty list counts as not fading.
    return IsPlaying() && (run_->Voices().empty() || std::ranges::any_of(run_->Voices(), [](const VoiceRef& voice) {
                               return voice && !voice->IsFadingOut();
                           }));
}

std::vector<VoiceRef> AudioEvent::PlayingControllers() const
{
    return run_ ? run_->Voices() : std::vector<VoiceRef>();
}

void AudioEvent::AddVolume(std::shared_ptr<const IAudioVolume> volume, bool addToExisting)
{
    if (run_)
        run_->AddVolume(std::move(volume), addToExisting);
}

void AudioEvent::RemoveVolume(const IAudioVolume& volume, bool removeFromExisting)
{
    if (run_)
        run_->RemoveVolume(volume, removeFromExisting);
}

void AudioEvent::SetScriptableVolume(float value)
{
    if (run_)
        run_->SetScriptable(&AudioSourceController::ScriptableVolume, value);
}

void AudioEvent::SetScriptablePitch(float value)
{
    if (run_)
        run_->SetScriptable(&AudioSourceController::ScriptablePitch, value);
}

void AudioEvent::SetScriptablePan(float value)
{
    if (run_)
        run_->SetScriptable(&AudioSourceController::ScriptablePan, value);
}

void AudioEvent::SetScriptableSpatialBlend(float value)
{
    if (run_)
        run_->SetScriptable(&AudioSourceController::ScriptableSpatialBlend, value);
}

void AudioEvent::SetScriptableSpread(float value)
{
    if (run_)
        run_->SetScriptable(&AudioSourceController::ScriptableSpread, value);
}

void AudioEvent::OnLayerPlayed(std::function<void(AudioSourceController&)> call)
{
    // One call is kept at a time: a second one replaces the first, for all copies of the event.
    if (run_)
        run_->onLayerPlayed = std::move(call);
}

}  // namespace Sonwick
