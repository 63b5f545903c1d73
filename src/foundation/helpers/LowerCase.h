#pragma once

#include <string>
#include <string_view>

namespace Tamsel {

/// Letters of the English alphabet only, as in keywords, addresses and language keys. The device's language has no say:
/// in Turkish "I" would turn into another letter than "i".
std::string LowerCase(std::string_view text);

}  // namespace Tamsel
