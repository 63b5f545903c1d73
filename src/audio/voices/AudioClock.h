#pragma once

#include <array>
#include <functional>
#include <list>
#include <map>
#include <vector>

#include "audio/VoiceRef.h"
#include "audio/voices/IAudioBehaviour.h"

namespace Sonwick {

/// The time of what is heard, exact to a few milliseconds, and what is to happen at one. It stands still while nothing
/// can be heard, and goes on while the game is paused.
class AudioClock {
public:
    using Alarm = std::function<void(double now)>;

    static double DSPTime();

    /// Called once, at the first chance after that time.
    static void AddAlarm(AudioUpdateType type, double dspTime, Alarm alarm);
    /// Once the voice has come to this place in its clip, in seconds; the alarm is told how far it is. Forgotten when
    /// the voice stops.
    static void AddAlarm(AudioSourceController& voice, float clipTime, Alarm alarm);

    /// One that throws is called again the next time, and those after it wait until then.
    void FireAlarms(AudioUpdateType type);
    void FirePlayHeadAlarms();

private:
    using Alarms = std::multimap<double, Alarm>;
    struct Due {
        Alarms& alarms;
        Alarms::iterator alarm;
        double now;
    };
    static void Collect(Alarms& alarms, double now, std::vector<Due>& due);
    static void Fire(const std::vector<Due>& due);

    std::array<Alarms, 4> alarms_;
    std::list<std::pair<VoiceRef, Alarms>> playHeadAlarms_;
};

}  // namespace Sonwick
