#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// What the device and the way the game was started have to say.
class System {
public:
    /// To be called first in `main`.
    static void SetArguments(int count, const char* const* values);
    static const std::vector<std::string>& Arguments();  ///< without the name of the program

    static std::string Version();
    static std::string BuildLabel();  ///< of the commit; the version if there is none

    static std::string LanguageCode();  ///< two letters, "en" when unknown
    static std::string LanguageName();  ///< in English: "German"
    static char DecimalMark();          ///< a point or a comma, as is usual in the device's language
    /// For tests and the driver; an empty code brings the device's own back.
    static void SetLanguage(std::string code);

    /// Opens a web or mail address in the program made for it. Anything else is refused.
    static bool OpenLink(const std::string& address);
    /// For tests and the driver: links are written down here instead of being opened; null opens them again.
    static void RecordLinks(std::vector<std::string>* into);

    /// One stretch of a vibration; a strength of 0 is a rest.
    struct Pulse {
        float seconds = 0;
        float strength = 1;  ///< up to 1
        bool operator==(const Pulse&) const = default;
    };
    using Vibration = std::vector<Pulse>;

    /// Only a phone can; elsewhere the calls are just written down.
    static void Vibrate(Vibration vibration);
    /// What has been felt since the last call.
    static std::vector<Vibration> TakeVibrations();
    /// The motor of the phone.
    static void SetVibrator(std::function<void(const Vibration&)> vibrator);
};

}  // namespace engine
