/*
 * Builds the sort key that lets plain string comparison order numbers by value: "Item2" becomes
 * "item", 49 zeros and "2", and "item10" becomes "item", 48 zeros and "10".
 */
#include "foundation/helpers/ListExtensions.h"

namespace Tamsel {

std::string ListExtensions::AlphanumericKey(std::string_view text)
{
    constexpr std::size_t kDigits = 50;
    const auto isDigit = [](char c) { return c >= '0' && c <= '9'; };
    std::string key;
    for (std::size_t i = 0; i < text.size();) {
        std::size_t end = i;
        while (end < text.size() && isDigit(text[end]))
            ++end;
        if (end > i) {
            // The min keeps the unsigned subtraction from wrapping for runs beyond 50 digits.
            key.append(kDigits - std::min(kDigits, end - i), '0').append(text.substr(i, end - i));
            i = end;
        } else {
            const char c = text[i++];
            key += c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c;
        }
    }
    return key;
}

}  // namespace Tamsel
