/*
 * Plays one clip through the engine's mixer with the settings that a voice writes into its fields.
 * PlayScheduled hands them over when the sound starts, and Apply passes later changes of level,
 * place, pitch and looping to the running sound. Both derive pan and Doppler pitch from the
 * distance to the listener, remembering the last distance in between. Filters go their own way
 * through SetFilters, and Reset empties everything for the next user.
 */
#include "audio/voices/AudioSourceRefs.h"

#include <algorithm>

#include "audio/AudioManager.h"
#include "engine/app/Runtime.h"
#include "engine/base/Time.h"
#include "engine/objects/SceneObject.h"

namespace Sonwick {

void AudioSourceRefs::PlayScheduled(double dspTime)
{
    Stop();  // what still waits for its start
    // -1 means no earlier distance, so the first reading brings no Doppler shift from wherever the
    // source was before.
    lastDistance_ = -1;
    const Heard heard = FromListener();
    sound_ = engine::Runtime::Current().mixer.Play(Clip, {.group = MixerGroup,
                                                          .start = dspTime,
                                                          .position = StartTime,
                                                          .volume = Volume,
                                                          .pitch = heard.pitch,
                                                          .pan = heard.pan,
                                                          .priority = Priority,
                                                          .loop = Loop,
                                                          .whilePaused = true,
                                                          .filters = AllFilters()});
}

void AudioSourceRefs::Stop()
{
    sound_.Stop();
    sound_ = {};
}

double AudioSourceRefs::PlayTime() const
{
    return sound_.IsPlaying() ? sound_.Position() : StartTime;
}

AudioSourceRefs::Heard AudioSourceRefs::FromListener()
{
    if (SpatialBlend <= 0)
        return {Pan, Pitch};
    const engine::Vector3 away = Object().Position() - AudioManager::ListenerPosition();
    const float distance = away.Length();
    // Full spread of 0 keeps the side, 180 centres it and 360 swaps it. With x at 3, a distance of
    // 5 and a spread of 90 it is 0.6 * 0.5 = 0.3. Very near the listener it is 0, which avoids
    // dividing by zero.
    const float side = distance > 1e-5f ? away.x / distance * (1 - Spread / 180) : 0;
    float pitch = Pitch;
    const float seconds = engine::Time::UnscaledDelta();
    if (Doppler > 0 && lastDistance_ >= 0 && seconds > 0) {
        constexpr float kSpeedOfSound = 343;
        // Positive when moving away: 34.3 per second gives 343 / 377.3, about 0.91 of the pitch at
        // Doppler 1. The limits keep that ratio between 0.5 and 2.
        const float leaving = std::clamp((distance - lastDistance_) / seconds, -kSpeedOfSound / 2, kSpeedOfSound);
        pitch *= 1 + Doppler * (kSpeedOfSound / (kSpeedOfSound + leaving) - 1);
    }
    lastDistance_ = distance;
    // A Doppler above 2 can push the factor below 0, hence the lower bound on pitch.
    return {engine::Lerp(Pan, std::clamp(side, -1.0f, 1.0f), SpatialBlend), std::max(pitch, 0.0f)};
}

void AudioSourceRefs::Apply()
{
    const Heard heard = FromListener();
    sound_.SetVolume(Volume);
    sound_.SetPan(heard.pan);
    sound_.SetPitch(heard.pitch);
    sound_.SetLoop(Loop);
    sound_.SetPriority(Priority);
}

engine::SoundFilters AudioSourceRefs::AllFilters() const
{
    engine::SoundFilters all = filters_;
    const auto add = [&](const auto& effect) {
        if (effect)
            all.push_back(effect);
    };
    add(LP), add(HP), add(Echo), add(Chorus), add(Reverb), add(Distortion);
    return all;
}

// Compares the filters and the addresses of the effects with those last sent, so calling it with
// an unchanged chain costs the mixer nothing.
void AudioSourceRefs::SetFilters(const engine::SoundFilters& filters)
{
    const decltype(effects_) effects{LP.get(), HP.get(), Echo.get(), Chorus.get(), Reverb.get(), Distortion.get()};
    if (filters == filters_ && effects == effects_)
        return;
    filters_ = filters;
    effects_ = effects;
    sound_.SetFilters(AllFilters());
}

void AudioSourceRefs::DisableAll()
{
    LP = nullptr;
    HP = nullptr;
    Echo = nullptr;
    Chorus = nullptr;
    Reverb = nullptr;
    Distortion = nullptr;
    // Cleared along with the effects, so the next SetFilters compares with an empty chain.
    effects_ = {};
}

void AudioSourceRefs::Reset()
{
    Stop();
    Clip = nullptr;
    MixerGroup = {};
    Volume = Pitch = 1;
    Pan = SpatialBlend = Spread = Doppler = 0;
    Loop = false;
    Priority = 128;
    StartTime = 0;
    filters_.clear();
    DisableAll();
    Object().SetLocalPosition({});
}

}  // namespace Sonwick
