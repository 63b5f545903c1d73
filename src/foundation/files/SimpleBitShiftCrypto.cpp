/*
 * Rotates the bits of each byte and writes the result as Base64; decrypting rotates on by what is
 * missing to eight.
 */
#include "foundation/files/SimpleBitShiftCrypto.h"

#include <stdexcept>

#include "foundation/helpers/Base64.h"

namespace Tamsel {

namespace {

void RotateLeft(std::string& bytes, unsigned by)
{
    for (char& c : bytes) {
        const unsigned byte = static_cast<unsigned char>(c);
        // By 3, 0x61 becomes 0x08 | 0x03 = 0x0B, as the cast drops the higher bits; by 0 the byte
        // stays as it is.
        c = static_cast<char>(byte << by | byte >> (8 - by));
    }
}

}  // namespace

std::string SimpleBitShiftCrypto::Encrypt(std::string_view plainText, int shift)
{
    std::string bytes(plainText);
    RotateLeft(bytes, unsigned(shift) & 7);
    return ToBase64(bytes);
}

std::string SimpleBitShiftCrypto::Decrypt(std::string_view base64Cipher, int shift)
{
    std::string bytes;
    if (!FromBase64(base64Cipher, bytes))
        throw std::invalid_argument("The text is no Base64");
    // A shift of 3 gives 5, which turns 0x0B back into 0x61; the outer mask makes 0 of 8.
    RotateLeft(bytes, (8 - (unsigned(shift) & 7)) & 7);
    return bytes;
}

}  // namespace Tamsel
