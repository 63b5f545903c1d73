/*
 * Keeps the process-wide facts and hooks in one `State` that every static method shares. The
 * language code is looked up when first asked for and then cached; its name and the decimal mark
 * are worked out from it at each call. A link has to pass a check before it is either recorded or
 * handed to SDL. A vibration goes to the motor, if one is set, and then into a log that gathers
 * until it is taken.
 */
#include "engine/base/System.h"

#include <SDL.h>

#include <algorithm>
#include <array>
#include <cctype>
#include <utility>

#include "engine/base/Log.h"

#ifndef SCRUMBLE_VERSION
#define SCRUMBLE_VERSION "1.0.0"
#endif
#ifndef SCRUMBLE_BUILD
#define SCRUMBLE_BUILD SCRUMBLE_VERSION
#endif

namespace engine {
namespace {

struct State {
    std::vector<std::string> arguments;
    std::string language;
    // Not owned: the list must outlive its use here, until `RecordLinks` gets another one or null.
    std::vector<std::string>* links = nullptr;
    std::vector<System::Vibration> vibrations;
    std::function<void(const System::Vibration&)> vibrator;
};

// Built at the first call, so that code running during static initialization can use it too.
State& Get()
{
    static State state;
    return state;
}

constexpr std::array<std::pair<std::string_view, std::string_view>, 32> kLanguages{{
    {"ar", "Arabic"},    {"bg", "Bulgarian"}, {"cs", "Czech"},     {"da", "Danish"},     {"de", "German"},
    {"el", "Greek"},     {"en", "English"},   {"es", "Spanish"},   {"et", "Estonian"},   {"fi", "Finnish"},
    {"fr", "French"},    {"he", "Hebrew"},    {"hu", "Hungarian"}, {"id", "Indonesian"}, {"is", "Icelandic"},
    {"it", "Italian"},   {"ja", "Japanese"},  {"ko", "Korean"},    {"lt", "Lithuanian"}, {"lv", "Latvian"},
    {"nl", "Dutch"},     {"no", "Norwegian"}, {"pl", "Polish"},    {"pt", "Portuguese"}, {"ro", "Romanian"},
    {"ru", "Russian"},   {"sk", "Slovak"},    {"sv", "Swedish"},   {"th", "Thai"},       {"tr", "Turkish"},
    {"uk", "Ukrainian"}, {"zh", "Chinese"},
}};

std::string DeviceLanguage()
{
    SDL_Locale* locales = SDL_GetPreferredLocales();
    std::string code = locales && locales->language ? locales->language : "";
    // One call frees the whole list with its strings, so the code had to be copied before it.
    SDL_free(locales);
    // A system without a language says "C" or nothing at all.
    const bool letters = code.size() >= 2 && std::isalpha(static_cast<unsigned char>(code[0])) &&
                         std::isalpha(static_cast<unsigned char>(code[1]));
    return letters ? code.substr(0, 2) : "en";
}

bool IsSafeLink(std::string_view address)
{
    const bool known =
        address.starts_with("https://") || address.starts_with("http://") || address.starts_with("mailto:");
    // The characters are compared unsigned, so the bytes of UTF-8 letters, all above 127, don't
    // count as control characters.
    return known && std::none_of(address.begin(), address.end(),
                                 [](unsigned char c) { return c <= ' ' || c == 127 || c == '"' || c == '\\'; });
}

}  // namespace

void System::SetArguments(int count, const char* const* values)
{
    // Skips the program's name; with a count of 0 both ends are the same and the list becomes
    // empty.
    Get().arguments.assign(values + std::min(count, 1), values + count);
}

const std::vector<std::string>& System::Arguments()
{
    return Get().arguments;
}
std::string System::Version()
{
    return SCRUMBLE_VERSION;
}
std::string System::BuildLabel()
{
    return SCRUMBLE_BUILD;
}

std::string System::LanguageCode()
{
    if (Get().language.empty())
        Get().language = DeviceLanguage();
    return Get().language;
}

std::string System::LanguageName()
{
    const std::string code = LanguageCode();
    for (const auto& [key, name] : kLanguages)
        if (key == code)
            return std::string(name);
    return "Unknown";
}

char System::DecimalMark()
{
    constexpr std::string_view kWithPoint = "ar en he hi ja ko ms th zh";
    // The blanks keep two letters from matching across two entries. "de" isn't found and gives a
    // comma, "en" gives a point.
    return kWithPoint.find(LanguageCode()) == std::string_view::npos ? ',' : '.';
}

void System::SetLanguage(std::string code)
{
    Get().language = std::move(code);
}

bool System::OpenLink(const std::string& address)
{
    if (!IsSafeLink(address)) {
        Log::Warning(fmt::format("Not a link to open: {}", address));
        return false;
    }
    // A recorded link counts as opened, so callers go the same way as with a real one.
    if (Get().links) {
        Get().links->push_back(address);
        return true;
    }
    if (SDL_OpenURL(address.c_str()) == 0)
        return true;
    Log::Warning(fmt::format("Can't open {}: {}", address, SDL_GetError()));
    return false;
}

void System::RecordLinks(std::vector<std::string>* into)
{
    Get().links = into;
}

void System::Vibrate(Vibration vibration)
{
    if (vibration.empty())
        return;
    if (Get().vibrator)
        Get().vibrator(vibration);
    std::vector<Vibration>& felt = Get().vibrations;
    // The 1001st vibration that nobody took drops the 1000 before it, which keeps the log from
    // growing without end.
    if (felt.size() == 1000)  // nobody is asking
        felt.clear();
    felt.push_back(std::move(vibration));
}

std::vector<System::Vibration> System::TakeVibrations()
{
    return std::exchange(Get().vibrations, {});
}

void System::SetVibrator(std::function<void(const Vibration&)> vibrator)
{
    Get().vibrator = std::move(vibrator);
}

}  // namespace engine
