/*
 * Lends out two things separately: voices, which callers play, and sources, which make a voice
 * audible. Each has a queue of free ones, taken at the front and returned at the back, and a list
 * of those in use. When sources run out, AudioUpdate sorts the voices that have one so that the
 * first is the one to lose it, and StealSource compares a newcomer with that one alone.
 */
#include "audio/voices/AudioPool.h"

#include <algorithm>

#include "audio/AudioManager.h"
#include "audio/voices/AudioSourceController.h"
#include "audio/voices/AudioSourceRefs.h"
#include "engine/base/Log.h"
#include "engine/objects/SceneObject.h"
#include "engine/sound/SoundClip.h"

namespace Sonwick {

using engine::Log;

void AudioPool::Initialize(int sourceCount, int voiceCount)
{
    voices_ = &Object().AddChild("AudioSourceController Pool");
    engine::SceneObject& sources = Object().AddChild("AudioSource Pool");
    for (int i = 0; i < voiceCount; ++i)
        all_.push_back(&AddVoice());
    for (int i = 0; i < sourceCount; ++i)
        freeSources_.push_back(&sources.AddChild("AudioSource").Add<AudioSourceRefs>());
    // Kept out of the queue and the lists, so GetController cannot hand it out.
    util_ = &voices_->AddChild("[Utility ASC]").Add<AudioSourceController>();
    playing_.reserve(all_.size());
    heard_.reserve(freeSources_.size());
}

AudioSourceController& AudioPool::AddVoice()
{
    auto& voice = voices_->AddChild("AudioSourceController").Add<AudioSourceController>();
    freeVoices_.push_back(&voice);
    return voice;
}

AudioSourceController* AudioPool::GetController(bool forceAdd)
{
    if (freeVoices_.empty() && forceAdd)
        AddVoice();
    if (freeVoices_.empty()) {
        Log::Info("AudioPool can't get controller because not enough is available!");
        return nullptr;
    }
    AudioSourceController* voice = freeVoices_.front();
    freeVoices_.pop_front();
    playing_.push_back(voice);
    return voice;
}

void AudioPool::FreeController(AudioSourceController& voice)
{
    // A voice freed twice would stand in the queue twice and could go to two callers.
    if (std::ranges::find(playing_, &voice) == playing_.end())
        return;
    if (voice.State() != AudioSourceController::AudioState::Stopped) {
        voice.Stop();
        return;
    }
    std::erase(playing_, &voice);
    freeVoices_.push_back(&voice);
}

AudioSourceRefs* AudioPool::GetAudioSource(AudioSourceController& voice)
{
    if (freeSources_.empty())
        return nullptr;
    AudioSourceRefs* source = freeSources_.front();
    freeSources_.pop_front();
    // Both lists grow and shrink together, but only heard_ gets sorted, so equal indices need not
    // belong together.
    sources_.push_back(source);
    heard_.push_back(&voice);
    return source;
}

AudioSourceRefs* AudioPool::StealSource(AudioSourceController& voice)
{
    if (std::ranges::find(heard_, &voice) != heard_.end()) {
        Log::Info("AudioPool can't steal source because the controller is null or already has one");
        return nullptr;
    }
    if (!freeSources_.empty()) {
        Log::Info("AudioPool can't steal source for " + (voice.Clip() ? voice.Clip()->Name() : std::string()) +
                      " because there are still free sources available!",
                  voice.Id());
        return nullptr;
    }
    if (heard_.empty())
        return nullptr;
    AudioSourceController& other = *heard_.front();
    // A smaller number matters more: 10 takes from 128. Between equals the later start wins, say
    // 12.0 over 8.0.
    const bool wins = voice.Priority < other.Priority ||
                      (voice.Priority == other.Priority && voice.PlayedDSPTime() > other.PlayedDSPTime());
    if (!wins)
        return nullptr;
    AudioManager::Log("StealAudioSource");
    // The reset has to bring the source back to the free ones before the next line; if it does
    // not, the result is null.
    other.ResetAudioSource(true);
    return GetAudioSource(voice);
}

void AudioPool::FreeAudioSource(AudioSourceRefs& source, AudioSourceController& voice)
{
    if (std::ranges::find(sources_, &source) == sources_.end())
        return;
    if (std::ranges::find(heard_, &voice) == heard_.end()) {
        Log::Info("AudioPool can't free " + source.Object().Name() +
                      " because the controller is null or not actually playing!",
                  source.Id());
        return;
    }
    std::erase(sources_, &source);
    std::erase(heard_, &voice);
    freeSources_.push_back(&source);
}

void AudioPool::AudioUpdate()
{
    // The order matters for stealing, which is refused while a source is free. Priorities and
    // starts of (10, 1), (128, 5), (128, 2) become (128, 2), (128, 5), (10, 1).
    if (!freeSources_.empty())
        return;
    std::ranges::sort(heard_, [](const auto* a, const auto* b) {
        return a->Priority != b->Priority ? a->Priority > b->Priority : a->PlayedDSPTime() < b->PlayedDSPTime();
    });
}

}  // namespace Sonwick
