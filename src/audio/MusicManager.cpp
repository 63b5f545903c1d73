/*
 * Keeps the songs that sound, the newest last, and fades them against each other on the clock of
 * the mixer. PlaySong and Stop only set times: Leave marks when a song begins to fade, and OnFrame
 * works out the volumes from those times and drops songs that are done. Without frames no fade
 * moves on.
 */
#include "audio/MusicManager.h"

#include <algorithm>
#include <cmath>

#include "audio/AudioManager.h"
#include "audio/SoundBank.h"
#include "audio/SoundCue.h"
#include "engine/app/Runtime.h"
#include "engine/base/Log.h"
#include "engine/base/Math.h"

namespace Sonwick {

namespace {

constexpr double kBar = 2.4;  // of every song: four beats, 100 a minute
constexpr float kStopSeconds = 0.6f;

}  // namespace

void MusicManager::OnCreate()
{
    instance_ = this;
}

void MusicManager::PlaySong(std::string_view name)
{
    // Being alive counts as well, so a song that has run out can be started again by the same
    // name.
    const bool plays = !songs_.empty() && songs_.back().end == 0 && songs_.back().source.IsAlive();
    if ((plays && name == playing_) || !engine::Runtime::Exists())
        return;
    const SoundBank& bank = *AudioManager::Instance()->GloablSoundBank;
    if (bank.RuntimeAssetLookup.empty())
        return;  // a game without its assets is silent
    auto* cue = dynamic_cast<SoundCue*>(bank.FindAsset(name));
    if (!cue) {
        engine::Log::Warning("There is no song \"" + std::string(name) + "\"", Id());
        return;
    }
    engine::SoundMixer& mixer = engine::Runtime::Current().mixer;
    Song song;
    song.start = mixer.Time();
    if (plays && cue->loop) {
        const double played = song.start - songs_.back().start;
        // Waits for the next bar line of the song that plays: after 5 seconds that is 7.2, so 2.2
        // seconds on. The max catches rounding just below 0.
        song.start += std::max(0.0, std::ceil(played / kBar) * kBar - played);
        song.fadeIn = float(kBar);
    }
    // Comes before the new song joins the list, or that one would be told to fade too.
    Leave(song.start, song.fadeIn > 0 ? float(kBar) : kStopSeconds);
    song.source = mixer.Play(cue->Clip(), {.group = mixer.AddGroup(cue->bus),
                                           .start = song.start,
                                           .volume = song.fadeIn > 0 ? 0.0f : 1.0f,
                                           .priority = 0,
                                           .loop = cue->loop,
                                           .whilePaused = true});
    songs_.push_back(std::move(song));
    playing_ = name;
}

void MusicManager::Stop()
{
    if (engine::Runtime::Exists())
        Leave(engine::Runtime::Current().mixer.Time(), kStopSeconds);
    playing_.clear();
}

void MusicManager::Leave(double when, float fade)
{
    for (Song& song : songs_)
        if (song.end == 0) {
            // Songs that are already leaving keep their earlier fade.
            song.end = when;
            song.fadeOut = fade;
        }
}

void MusicManager::OnFrame(float)
{
    if (songs_.empty() || !engine::Runtime::Exists())
        return;
    const double now = engine::Runtime::Current().mixer.Time();
    std::erase_if(songs_, [now](const Song& song) {
        // Before its start a song stays at 0. Halfway through a cross-fade both factors are 0.5,
        // and each song plays at about 0.71.
        const float in = song.fadeIn > 0 ? engine::Clamp01(float(now - song.start) / song.fadeIn) : 1;
        const float out = song.end > 0 ? 1 - engine::Clamp01(float(now - song.end) / song.fadeOut) : 1;
        if (out <= 0)
            song.source.Stop();
        song.source.SetVolume(std::sqrt(in * out));  // both together are as loud as one
        return out <= 0 || !song.source.IsAlive();
    });
}

void MusicManager::OnDestroy()
{
    // No frame follows that could finish a fade, so the songs end at once.
    for (const Song& song : songs_)
        song.source.Stop();
}

void MusicTrigger::OnEnable()
{
    if (MusicManager* music = MusicManager::Instance())
        music->PlaySong(song);
}

}  // namespace Sonwick
