#pragma once

#include <string>
#include <string_view>

namespace engine {

/// Letters and their accents as single signs where there are such (Unicode's form C), so that equal texts are equal
/// bytes.
std::string Compose(std::string_view text);

}  // namespace engine
