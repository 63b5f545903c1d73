/*
 * Turns bytes into padded Base64 text and back. Both directions share one table in which a
 * letter's position is its six-bit value, so encoding indexes it and decoding searches it.
 */
#include "foundation/helpers/Base64.h"

namespace Tamsel {

namespace {
constexpr std::string_view kLetters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
}

std::string ToBase64(std::string_view bytes)
{
    std::string text;
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (std::size_t i = 0; i < bytes.size(); i += 3) {
        const std::size_t count = bytes.size() - i < 3 ? bytes.size() - i : 3;
        unsigned group = 0;
        for (std::size_t k = 0; k < 3; ++k)
            group = group << 8 | (k < count ? static_cast<unsigned char>(bytes[i + k]) : 0u);
        // `count` bytes need `count` + 1 letters: a single byte left over gives two letters and
        // "==", two give three and "=".
        for (std::size_t k = 0; k < 4; ++k)
            text += k <= count ? kLetters[group >> (18 - 6 * k) & 63] : '=';
    }
    return text;
}

bool FromBase64(std::string_view text, std::string& bytes)
{
    bytes.clear();
    if (text.size() % 4)
        return false;
    std::size_t letters = text.size();
    // At most two signs come off; a third stays behind and fails the letter search below.
    while (letters > 0 && text.size() - letters < 2 && text[letters - 1] == '=')
        --letters;

    unsigned group = 0, bits = 0;
    for (const char letter : text.substr(0, letters)) {
        const std::size_t value = kLetters.find(letter);
        if (value == std::string_view::npos)
            return false;
        group = group << 6 | unsigned(value);
        bits += 6;
        if (bits >= 8) {
            bits -= 8;
            // Bits already used are cut off by the mask or pushed out at the top of `group`.
            bytes += static_cast<char>(group >> bits & 255);
        }
    }
    return true;
}

}  // namespace Tamsel
