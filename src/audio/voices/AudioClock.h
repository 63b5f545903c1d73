#pragma once

#include <array>
#include <functional>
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
    /// Once the voice has come to this place in its clip, in seconds. Forgotten when the voice stops.
    static void AddAlarm(AudioSourceController& voice, float clipTime, std::function<void(float playHead)> alarm);

    void FireAlarms(AudioUpdateType type);
    void FirePlayHeadAlarms();

private:
    struct Entry {
        double time;
        Alarm alarm;
    };
    struct PlayHeadEntry {
        VoiceRef voice;
        float time;
        std::function<void(float)> alarm;
    };
    std::array<std::vector<Entry>, 4> alarms_;  ///< in the order of their times
    std::vector<PlayHeadEntry> playHeadAlarms_;
};

}  // namespace Sonwick
