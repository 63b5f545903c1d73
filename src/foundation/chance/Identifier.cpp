/*
 * Makes identifiers from random numbers, GUIDs or the clock, and finds the newest among names that
 * are dates. The random ones draw from one shared source, so SetSeed makes their sequence
 * repeatable, and each call shifts what later calls get. The source has no lock here.
 */
#include "foundation/chance/Identifier.h"

#include <fmt/core.h>

#include <algorithm>
#include <array>
#include <chrono>
#include <ctime>
#include <limits>

#include "foundation/chance/RandomSource.h"
#include "foundation/helpers/Base64.h"

namespace Tamsel {

namespace {

RandomSource& Source()
{
    static RandomSource source;
    return source;
}

/// In the order in which they are stored, which isn't the one in which they are written.
std::array<unsigned char, 16> NewGuid()
{
    std::array<unsigned char, 16> bytes;
    for (unsigned char& byte : bytes)
        byte = static_cast<unsigned char>(Source().Next(256));
    // Byte 7 is written before byte 6, so this sets the first digit of the third group to 4, the
    // mark of a random GUID: 0xAB becomes 0x4B. Byte 8 gets the variant bits, so its first digit
    // is 8, 9, a or b.
    bytes[7] = static_cast<unsigned char>((bytes[7] & 0x0F) | 0x40);
    bytes[8] = static_cast<unsigned char>((bytes[8] & 0x3F) | 0x80);
    return bytes;
}

std::string DigitsOfGuid()
{
    const auto b = NewGuid();
    std::string digits;
    // The first three groups are stored with their lowest byte first, so their bytes are turned
    // round for writing.
    for (const int i : {3, 2, 1, 0, 5, 4, 7, 6, 8, 9, 10, 11, 12, 13, 14, 15})
        digits += fmt::format("{:02x}", b[static_cast<std::size_t>(i)]);
    return digits;
}

std::tm LocalTime(std::time_t time)
{
    std::tm local = {};
    localtime_r(&time, &local);
    return local;
}

/// Empty unless the name is a date and nothing else.
std::string_view DateOf(const std::string& name)
{
    // Checked before any conversion, so std::stoi meets nothing but digits.
    if (name.size() != 14 || name.find_first_not_of("0123456789") != std::string::npos)
        return {};
    const auto number = [&](std::size_t at, std::size_t size) { return std::stoi(name.substr(at, size)); };
    const std::chrono::year_month_day day{std::chrono::year(number(0, 4)),
                                          std::chrono::month(static_cast<unsigned>(number(4, 2))),
                                          std::chrono::day(static_cast<unsigned>(number(6, 2)))};
    // Refuses days that don't exist, such as 20240230120000. The result views the given name and
    // lives no longer than it does.
    const bool valid = number(0, 4) > 0 && day.ok() && number(8, 2) < 24 && number(10, 2) < 60 && number(12, 2) < 60;
    return valid ? std::string_view(name) : std::string_view();
}

}  // namespace

void Identifier::SetSeed(std::int32_t seed)
{
    Source() = RandomSource(seed);
}

int Identifier::RandomInt()
{
    return Source().Next(std::numeric_limits<int>::max());
}

// Turns 0 into 1, so the result is never zero.
std::uint32_t Identifier::RandomUInt()
{
    return static_cast<std::uint32_t>(std::max(RandomInt(), 1));
}

std::string Identifier::FromRandomInt()
{
    return fmt::format("{:x}", RandomInt());
}

std::string Identifier::FromRandomLong()
{
    return fmt::format("{:x}", RandomInt());
}

std::string Identifier::FromRandomDoubleLong()
{
    const std::string first = FromRandomLong();
    return first + FromRandomLong();
}

std::string Identifier::FromDate()
{
    const std::tm now = LocalTime(std::time(nullptr));
    char text[32];
    return std::string(text, std::strftime(text, sizeof(text), "%Y%m%d%H%M%S", &now));
}

// Counts steps of 100 nanoseconds since the start of year 1 in local time, so values can run
// backwards when the clocks are put back.
std::string Identifier::FromTicks()
{
    using namespace std::chrono;
    using Ticks = duration<std::int64_t, std::ratio<1, 10'000'000>>;
    const auto now = system_clock::now();
    const seconds offset(LocalTime(system_clock::to_time_t(now)).tm_gmtoff);
    // Counted from there in nanoseconds, as the clock does, it would be too much for a number.
    const Ticks untilEpoch = -sys_days(year(1) / January / 1).time_since_epoch();
    return fmt::format("{:x}", (duration_cast<Ticks>(now.time_since_epoch()) + untilEpoch + offset).count());
}

std::string Identifier::FromGuid()
{
    std::string text = DigitsOfGuid();
    // From back to front, so that an inserted dash doesn't shift the places still to come.
    for (const std::size_t at : {20, 16, 12, 8})
        text.insert(at, "-");
    return text;
}

std::string Identifier::FromGuidBase64()
{
    const auto bytes = NewGuid();
    // 16 bytes give 24 characters; the cut to 15 also drops the padding. The replacements below
    // keep slashes and plus signs out of the text.
    std::string text = ToBase64(std::string(bytes.begin(), bytes.end())).substr(0, 15);
    std::replace(text.begin(), text.end(), '/', '_');
    std::replace(text.begin(), text.end(), '+', '-');
    return text;
}

// One of the 15 digits is the fixed 4, which leaves 56 random bits.
std::string Identifier::FromGuidShorted()
{
    return DigitsOfGuid().substr(0, 15);
}

// Dates of equal length with the year first sort as text. A name that isn't a date gives an empty
// view, which is never greater, and of equal dates the first stays. Without a date, index is -1.
bool Identifier::TryGetLatest(std::span<const std::string> names, int& index)
{
    index = -1;
    std::string_view newest = "00010101000000";
    for (std::size_t i = 0; i < names.size(); ++i) {
        if (const std::string_view date = DateOf(names[i]); date > newest) {
            newest = date;
            index = static_cast<int>(i);
        }
    }
    return index >= 0;
}

}  // namespace Tamsel
