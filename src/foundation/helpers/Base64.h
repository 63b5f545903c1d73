#pragma once

#include <string>
#include <string_view>

namespace Tamsel {

std::string ToBase64(std::string_view bytes);
/// False when the text isn't Base64.
bool FromBase64(std::string_view text, std::string& bytes);

}  // namespace Tamsel
