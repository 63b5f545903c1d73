#pragma once

#include <string>
#include <string_view>

namespace Tamsel {

/// Turns the bits of a text so that nobody reads it by accident. No protection.
class SimpleBitShiftCrypto {
public:
    static std::string Encrypt(std::string_view plainText, int shift);
    /// Throws `std::invalid_argument` for a text that isn't Base64.
    static std::string Decrypt(std::string_view base64Cipher, int shift);
};

}  // namespace Tamsel
