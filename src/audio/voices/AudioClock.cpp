#include "audio/voices/AudioClock.h"

#include <algorithm>

#include "audio/AudioManager.h"
#include "audio/voices/AudioSourceController.h"
#include "engine/app/Runtime.h"
#include "engine/base/Log.h"
#include "engine/sound/SoundClip.h"

namespace Sonwick {

namespace {

template <class Call, class Time>
void Fire(const Call& alarm, Time time)
{
    try {
        alarm(time);
    } catch (...) {
        engine::Log::CurrentException("An alarm of the audio clock");
    }
}

}  // namespace

double AudioClock::DSPTime()
{
    return engine::Runtime::Exists() ? engine::Runtime::Current().mixer.Time() : 0;
}

void AudioClock::AddAlarm(AudioUpdateType type, double dspTime, Alarm alarm)
{
    AudioManager* manager = AudioManager::Instance();
    if (!alarm || !manager)
        return;
    std::vector<Entry>& alarms = manager->Clock().alarms_[std::size_t(type)];
    const auto after = std::ranges::upper_bound(alarms, dspTime, {}, &Entry::time);
    alarms.insert(after, {dspTime, std::move(alarm)});
}

void AudioClock::AddAlarm(AudioSourceController& voice, float clipTime, std::function<void(float)> alarm)
{
    AudioManager* manager = AudioManager::Instance();
    if (!alarm || !manager || !voice.Clip() || clipTime < 0 || clipTime > voice.Clip()->Length())
        return;
    manager->Clock().playHeadAlarms_.push_back({VoiceRef(voice), clipTime, std::move(alarm)});
}

void AudioClock::FireAlarms(AudioUpdateType type)
{
    std::vector<Entry>& alarms = alarms_[std::size_t(type)];
    const double now = DSPTime();
    // What an alarm adds has to wait for the next time, even if it is due.
    const auto due = std::ranges::upper_bound(alarms, now, {}, &Entry::time);
    if (due == alarms.begin())
        return;
    const std::vector<Entry> firing(std::make_move_iterator(alarms.begin()), std::make_move_iterator(due));
    alarms.erase(alarms.begin(), due);
    for (const Entry& entry : firing)
        Fire(entry.alarm, now);
}

void AudioClock::FirePlayHeadAlarms()
{
    if (playHeadAlarms_.empty())
        return;
    std::vector<PlayHeadEntry> due;
    std::erase_if(playHeadAlarms_, [&](PlayHeadEntry& entry) {
        if (!entry.voice)
            return true;
        if (entry.time > entry.voice->PlayHead())
            return false;
        due.push_back(std::move(entry));
        return true;
    });
    std::ranges::sort(due, {}, &PlayHeadEntry::time);
    for (const PlayHeadEntry& entry : due)
        if (entry.voice)
            Fire(entry.alarm, entry.voice->PlayHead());
}

}  // namespace Sonwick
