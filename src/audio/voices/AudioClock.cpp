/*
 * Keeps callbacks sorted by time and calls those that have come due, either by the mixer's clock
 * or by the play head of one voice. Both kinds run in two steps: Collect notes all due entries,
 * then Fire calls and removes them one by one. Adding to a multimap leaves its iterators valid, so
 * an alarm may add more while Fire still holds them.
 */
#include "audio/voices/AudioClock.h"

#include <algorithm>
#include <stdexcept>

#include "audio/AudioManager.h"
#include "audio/voices/AudioSourceController.h"
#include "engine/app/Runtime.h"
#include "engine/sound/SoundClip.h"

namespace Sonwick {

double AudioClock::DSPTime()
{
    return engine::Runtime::Exists() ? engine::Runtime::Current().mixer.Time() : 0;
}

void AudioClock::AddAlarm(AudioUpdateType type, double dspTime, Alarm alarm)
{
    AudioManager* manager = AudioManager::Instance();
    if (!alarm || !manager)
        return;
    if (std::size_t(type) >= manager->Clock().alarms_.size())
        throw std::invalid_argument("Invalid update type: updateType");
    manager->Clock().alarms_[std::size_t(type)].emplace(dspTime, std::move(alarm));
}

void AudioClock::AddAlarm(AudioSourceController& voice, float clipTime, Alarm alarm)
{
    AudioManager* manager = AudioManager::Instance();
    if (!alarm || !manager || !voice.Clip() || clipTime < 0 || clipTime > voice.Clip()->Length())
        return;
    // A list, so that the entries stay in place if an alarm adds one for a new voice while Fire
    // refers to them.
    auto& voices = manager->Clock().playHeadAlarms_;
    auto own = std::ranges::find(voices, VoiceRef(voice), &std::pair<VoiceRef, Alarms>::first);
    if (own == voices.end())
        own = voices.emplace(own, VoiceRef(voice), Alarms());
    own->second.emplace(clipTime, std::move(alarm));
}

void AudioClock::Collect(Alarms& alarms, double now, std::vector<Due>& due)
{
    // With keys 1, 2.5 and 4 at 2.5 the first two are due; the order of the keys lets the loop
    // stop there.
    for (auto alarm = alarms.begin(); alarm != alarms.end() && alarm->first <= now; ++alarm)
        due.push_back({alarms, alarm, now});
}

void AudioClock::Fire(const std::vector<Due>& due)
{
    for (const Due& one : due) {
        one.alarm->second(one.now);
        one.alarms.erase(one.alarm);
    }
}

// What an alarm adds has to wait for the next time, even if it is due.

void AudioClock::FireAlarms(AudioUpdateType type)
{
    std::vector<Due> due;
    Collect(alarms_[std::size_t(type)], DSPTime(), due);
    Fire(due);
}

void AudioClock::FirePlayHeadAlarms()
{
    // Voices that are gone must leave first, as the loop below asks each for its play head.
    std::erase_if(playHeadAlarms_, [](const auto& one) { return !one.first; });
    std::vector<Due> due;
    for (auto& [voice, alarms] : playHeadAlarms_)
        Collect(alarms, voice->PlayHead(), due);
    Fire(due);
}

}  // namespace Sonwick
