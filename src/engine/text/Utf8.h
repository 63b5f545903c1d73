#pragma once

#include <string_view>

namespace engine {

/// Reads the letter that starts at `at` and moves past it. Broken bytes read as U+FFFD, one at a time.
inline char32_t NextLetter(std::string_view text, std::size_t& at)
{
    const auto byte = [&text](std::size_t i) {
        return i < text.size() ? unsigned(static_cast<unsigned char>(text[i])) : 0u;
    };
    const unsigned first = byte(at);
    const int length = first < 0x80 ? 1 : first >> 5 == 6 ? 2 : first >> 4 == 14 ? 3 : first >> 3 == 30 ? 4 : 0;
    char32_t letter = length > 1 ? first & (0x7Fu >> length) : first;
    for (int i = 1; i < length; ++i) {
        if (byte(at + std::size_t(i)) >> 6 != 2) {
            ++at;
            return 0xFFFD;
        }
        letter = letter << 6 | (byte(at + std::size_t(i)) & 0x3F);
    }
    at += length ? std::size_t(length) : 1;
    return length ? letter : 0xFFFD;
}

}  // namespace engine
