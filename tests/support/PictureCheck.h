#pragma once

#include <string>

namespace engine {
struct Picture;
}

/// Compares with tests/pictures/NAME.png; small differences between processors don't count. What doesn't match, or has
/// nothing to match yet, is written to out/pictures/NAME.png: look at it, and move it over if it is right.
void ExpectPicture(const engine::Picture& picture, const std::string& name);
