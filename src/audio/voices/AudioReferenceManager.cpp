/*
 * Keeps track of which voices play each asset and which clips are in use, and acts on both. A new
 * sound is checked against cooldown and voice limit; assets that virtualize are remembered in
 * ranked_, and RankVoices decides on each late update which of their voices are awake. Clips are
 * counted by playing voices and by loaded banks, and unloaded when neither needs them; those that
 * were played go only after a while of idleness. sorted_, toWake_ and toHibernate_ are working
 * lists, refilled on each use.
 */
#include "audio/voices/AudioReferenceManager.h"

#include <algorithm>

#include "audio/SoundBank.h"
#include "audio/voices/AudioSourceController.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/sound/SoundClip.h"

namespace Sonwick {

namespace {

constexpr float kLimitFadeOut = 0.5f;
constexpr float kUsualThreshold = 60;
constexpr float kLoadingTime = 10;  ///< seconds after which a clip that still loads holds up nothing
float unloadThreshold = kUsualThreshold;

bool IsLeaving(const AudioSourceController& voice)
{
    return voice.IsFadingOut();
}

void SortByAttenuation(AudioReferenceManager::Voices& voices)
{
    std::ranges::sort(voices, std::greater(), &AudioSourceController::AttenuationVol);
}

}  // namespace

// --- Voices

void AudioReferenceManager::RegisterVoice(const AudioAsset& asset, AudioSourceController& voice)
{
    Asset& entry = assets_[asset.Id()];
    if (std::ranges::find(entry.voices, &voice) == entry.voices.end())
        entry.voices.push_back(&voice);
    // Set even if the voice was known already, since the cooldown counts from the latest start.
    entry.played = voice.PlayedDSPTime();
    entry.hasPlayed = true;
}

void AudioReferenceManager::DeregisterVoice(const AudioAsset& asset, AudioSourceController& voice)
{
    // The entry itself stays, as the cooldown still needs the last start after the final voice is
    // gone.
    if (const auto found = assets_.find(asset.Id()); found != assets_.end())
        std::erase(found->second.voices, &voice);
}

const AudioReferenceManager::Voices& AudioReferenceManager::GetVoices(const AudioAsset& asset) const
{
    static const Voices none;
    const auto found = assets_.find(asset.Id());
    return found == assets_.end() ? none : found->second.voices;
}

// True means that the asset may play. With a cooldown of 0.5 and a last start at 10.0, 10.3 is
// refused and 10.5 passes; `now` has to be on the same clock as PlayedDSPTime.
bool AudioReferenceManager::CheckIfCooldown(const IVirtualizable& asset, double now) const
{
    if (asset.Cooldown <= 0)
        return true;
    const auto found = assets_.find(asset.Id());
    return found == assets_.end() || !found->second.hasPlayed || asset.Cooldown <= float(now - found->second.played);
}

void AudioReferenceManager::VoiceLimitingTest(const IVirtualizable& asset, float attenuation, bool& mayPlay,
                                              VoiceLimitBehaviorType& behavior, bool testOnly)
{
    mayPlay = true;
    behavior = VoiceLimitBehaviorType::None;
    const Voices& voices = GetVoices(asset);
    // A limit of 0 or less means none here, and voices that fade out still count until they are
    // deregistered.
    if (asset.VoiceLimit <= 0 || int(voices.size()) < asset.VoiceLimit)
        return;
    behavior = asset.VoiceLimitBehavior;
    AudioSourceController* leaving = nullptr;
    const auto prefer = [&](auto comesFirst) {
        for (AudioSourceController* voice : voices)
            if (!IsLeaving(*voice) && (!leaving || comesFirst(*voice, *leaving)))
                leaving = voice;
    };
    switch (behavior) {
        case VoiceLimitBehaviorType::RejectNew:
            mayPlay = false;
            return;
        case VoiceLimitBehaviorType::StopMostAttenuated:
            prefer([](const auto& a, const auto& b) { return a.AttenuationVol() < b.AttenuationVol(); });
            // Of 0.8, 0.2 and 0.5 the one at 0.2 leaves for a newcomer at 0.3; a newcomer at 0.2
            // is refused, as equal is not enough.
            mayPlay = leaving && leaving->AttenuationVol() < attenuation && !testOnly;
            if (mayPlay)
                leaving->FadeOut(kLimitFadeOut);
            return;
        case VoiceLimitBehaviorType::StopOldest:
            prefer([](const auto& a, const auto& b) { return a.PlayedDSPTime() < b.PlayedDSPTime(); });
            if (leaving && !testOnly)
                leaving->FadeOut(kLimitFadeOut);
            return;
        case VoiceLimitBehaviorType::VirtualizeMostAttenuated:
            // From here on RankVoices keeps the asset in balance. `mayPlay` stays true: a voice
            // over the limit may start, and `behavior` tells whether it ranks too low to be heard.
            if (!testOnly && !IsRanked(asset))
                ranked_.push_back(&asset);
            if (!VirtualizeTest(asset, attenuation))
                behavior = VoiceLimitBehaviorType::None;
            return;
        case VoiceLimitBehaviorType::None:
            return;
    }
}

bool AudioReferenceManager::IsRanked(const IVirtualizable& asset) const
{
    return std::ranges::any_of(ranked_, [&](const auto& one) { return one == &asset; });
}

bool AudioReferenceManager::VirtualizeTest(const IVirtualizable& asset, float attenuation)
{
    if (!IsRanked(asset))
        return false;
    sorted_.clear();
    for (AudioSourceController* voice : GetVoices(asset))
        if (!voice->Hibernated_Forced)
            sorted_.push_back(voice);
    const int limit = asset.VoiceLimit;
    if (int(sorted_.size()) < limit)
        return false;
    // Has to come before the lookup below, where limit - 1 would be no valid index.
    if (limit <= 0)
        return true;
    SortByAttenuation(sorted_);
    // The softest one that is still heard.
    return attenuation <= sorted_[std::size_t(limit - 1)]->AttenuationVol();
}

void AudioReferenceManager::RankVoices()
{
    toWake_.clear();
    toHibernate_.clear();
    // Filtering and ranking share one pass. An asset stays while it has voices, even below its
    // limit, so that those put to rest earlier are woken when there is room again.
    std::erase_if(ranked_, [&](const engine::Ref<const IVirtualizable>& asset) {
        if (!asset)
            return true;
        const Voices& voices = GetVoices(*asset);
        sorted_.assign(voices.begin(), voices.end());
        const std::size_t limit = std::size_t(std::max(asset->VoiceLimit, 0));
        if (sorted_.size() > limit)
            SortByAttenuation(sorted_);
        for (std::size_t i = 0; i < sorted_.size(); ++i)
            (i < limit ? toWake_ : toHibernate_).push_back(sorted_[i]);
        return voices.empty();
    });
    // One that is too soft for any of its assets rests.
    for (AudioSourceController* voice : toWake_)
        if (std::ranges::find(toHibernate_, voice) == toHibernate_.end())
            voice->WakeUp_VoiceLimiting(false);
    for (AudioSourceController* voice : toHibernate_)
        voice->Hibernate_VoiceLimiting(false);
}

// --- Clips

void AudioReferenceManager::ChangeUnloadTimerThreshold(float seconds)
{
    unloadThreshold = seconds > 0 ? seconds : kUsualThreshold;
}

AudioReferenceManager::Clip& AudioReferenceManager::Watch(const std::shared_ptr<engine::SoundClip>& clip)
{
    Clip& entry = clips_[clip.get()];
    // Holding the clip keeps its address, which is the key, from being reused by another.
    entry.clip = clip;
    return entry;
}

void AudioReferenceManager::AddClipPlaying(const std::shared_ptr<engine::SoundClip>& clip)
{
    Clip& entry = Watch(clip);
    ++entry.playing;
    entry.watched = true;
    entry.idle = 0;
}

void AudioReferenceManager::RemoveClipPlaying(const std::shared_ptr<engine::SoundClip>& clip)
{
    const auto found = clips_.find(clip.get());
    if (found == clips_.end() || found->second.playing == 0)
        engine::Log::Warning("AudioReferenceManager: trying to remove " + clip->Name() +
                             " but it's not present in the playing list");
    else
        --found->second.playing;
}

bool AudioReferenceManager::CheckIfClipInUse(const std::shared_ptr<engine::SoundClip>& clip) const
{
    const auto found = clips_.find(clip.get());
    return found != clips_.end() && (found->second.playing > 0 || found->second.banks > 0);
}

void AudioReferenceManager::LoadSoundBank(SoundBank& bank)
{
    banks_.insert(&bank);
    for (const auto& clip : bank.AllClips) {
        ++Watch(clip).banks;
        clip->LoadAhead();
    }
}

void AudioReferenceManager::UnloadSoundBank(SoundBank& bank)
{
    banks_.erase(&bank);
    for (const auto& clip : bank.AllClips) {
        Clip& entry = Watch(clip);
        entry.banks = std::max(entry.banks - 1, 0);
        // A clip that has been played is left to UnloadIdleClips, so that it can stay for its idle
        // time even without a bank.
        if (entry.banks > 0 || entry.playing > 0 || entry.watched)
            continue;
        clip->Unload();
        clips_.erase(clip.get());
    }
}

/// A clip that is needed again soon stays; one that nobody has played for a minute of the game goes.
void AudioReferenceManager::UnloadIdleClips()
{
    using State = engine::SoundClip::State;
    const float seconds = engine::Time::Delta();
    if (seconds <= 0)
        return;
    bool anyLoading = false;
    for (auto& [key, entry] : clips_) {
        if (!entry.watched)
            continue;
        if (entry.playing == 0)
            entry.idle += seconds;
        // One clip that still loads puts off unloading for all, until it has been idle for 10
        // seconds of game time.
        anyLoading |= entry.idle < kLoadingTime && entry.clip->LoadState() == State::Loading;
    }
    if (anyLoading)
        return;
    std::erase_if(clips_, [](const auto& pair) {
        const Clip& entry = pair.second;
        // At a threshold of 60 a clip idle for exactly 60 stays. Idleness also grows while a bank
        // holds the clip, so one idle for 90 can go at the first sweep after its last bank is
        // unloaded.
        if (!entry.watched || entry.playing > 0 || entry.banks > 0 || entry.idle <= unloadThreshold)
            return false;
        entry.clip->Unload();
        return true;
    });
}

void AudioReferenceManager::AudioLateUpdate()
{
    UnloadIdleClips();
    RankVoices();
}

}  // namespace Sonwick
