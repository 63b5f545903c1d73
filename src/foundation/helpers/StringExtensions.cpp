/*
 * Builds text out of words, numbers and paths, and keeps nothing between calls. The letter helpers
 * change only the 26 English letters and pass other bytes through. Map applies one of them to a
 * whole string; plurals and replacements use it to compare a text with its capital form and give
 * the new part the same case.
 */
#include "foundation/helpers/StringExtensions.h"

#include <fmt/core.h>

#include <algorithm>
#include <cmath>
#include <regex>

#include "engine/base/System.h"
#include "foundation/helpers/LowerCase.h"

namespace Tamsel {

namespace {

// Whatever the device's language, only the letters of English texts change.
bool IsUpper(char c)
{
    return c >= 'A' && c <= 'Z';
}
char ToLower(char c)
{
    return IsUpper(c) ? static_cast<char>(c - 'A' + 'a') : c;
}
char ToUpper(char c)
{
    return c >= 'a' && c <= 'z' ? static_cast<char>(c - 'a' + 'A') : c;
}
std::string Map(std::string text, char (*letter)(char))
{
    std::transform(text.begin(), text.end(), text.begin(), letter);
    return text;
}

}  // namespace

std::string StringExtensions::AppendDirectory(std::string_view path, std::string_view directory)
{
    if (path.empty() || directory.empty())
        return std::string(path.empty() ? directory : path);
    return fmt::format("{}/{}", path, directory);
}

bool StringExtensions::IsConsonant(char c)
{
    c = ToLower(c);
    return c >= 'a' && c <= 'z' && std::string_view("aeiou").find(c) == std::string_view::npos;
}

std::string StringExtensions::Pluralize(const std::string& word, int count, std::string_view explicitPlural)
{
    // One thing or an empty word returns before the explicit plural is looked at, and that one
    // goes before the rules below.
    if (count == 1 || word.empty())
        return word;
    if (!explicitPlural.empty())
        return std::string(explicitPlural);

    const std::string lower = LowerCase(word);
    const auto replaceEnd = [&](std::size_t letters, const char* with) {
        return word.substr(0, word.size() - letters) + (word == Map(word, ToUpper) ? Map(with, ToUpper) : with);
    };
    // The size test guards the look at the letter before the y: "city" has a consonant there,
    // "day" a vowel and ends up as "days".
    if (lower.size() > 1 && lower.ends_with('y') && IsConsonant(lower[lower.size() - 2]))
        return replaceEnd(1, "ies");
    for (const char* hissing : {"s", "sh", "ch", "x", "z"})
        if (lower.ends_with(hissing))
            return word + "es";
    if (lower.ends_with("fe"))
        return replaceEnd(2, "ves");
    if (lower.ends_with('f'))
        return replaceEnd(1, "ves");
    return word + "s";
}

std::string StringExtensions::RegexReplacePreserveCase(const std::string& input, const std::string& pattern,
                                                       const std::string& replacementLower)
{
    std::string replacement = replacementLower;
    // The case is read from the whole input, not from each match. An empty input equals its
    // capital form and stops here, so the next branch can count on a first letter.
    if (input == Map(input, ToUpper))
        replacement = Map(replacement, ToUpper);
    else if (IsUpper(input[0]) && !replacement.empty() && std::none_of(input.begin() + 1, input.end(), IsUpper))
        replacement[0] = ToUpper(replacement[0]);
    return std::regex_replace(input, std::regex(pattern, std::regex::icase), replacement);
}

std::string StringExtensions::ToCompactString(int value)
{
    // Widened first, as the absolute value of the lowest int doesn't fit an int.
    const long long size = std::abs(static_cast<long long>(value));
    if (size < 10'000)
        return fmt::format("{}", value);
    // Thousands are cut, not rounded: 15,999 gives 15K.
    if (size < 1'000'000)
        return fmt::format("{}K", value / 1000);
    const bool millions = size < 1'000'000'000;
    const long long tenth = millions ? 100'000 : 100'000'000;
    // Half a unit is added so that the division rounds: 1,550,000 becomes 16 tenths, or 1.6M.
    const long long tenths = (size + tenth / 2) / tenth;
    std::string text = fmt::format("{}{}", value < 0 ? "-" : "", tenths / 10);
    if (tenths % 10 != 0)
        text += fmt::format("{}{}", engine::System::DecimalMark(), tenths % 10);
    return text + (millions ? 'M' : 'B');
}

std::string StringExtensions::ToGroupedString(int value, bool useCommas)
{
    std::string text = fmt::format("{}", value);
    // Goes from the right, so that an insertion doesn't shift the places still to come. The limit
    // keeps a separator away from the minus sign: -123 stays whole, -1234 becomes -1,234.
    for (int at = static_cast<int>(text.size()) - 3; at > (value < 0 ? 1 : 0); at -= 3)
        text.insert(static_cast<std::size_t>(at), 1, useCommas ? ',' : ' ');
    return text;
}

}  // namespace Tamsel
