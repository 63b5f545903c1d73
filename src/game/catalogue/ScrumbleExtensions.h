#pragma once

#include <string>
#include <string_view>

#include "game/Engine.h"

namespace engine {
class Rigidbody;
enum class ForceMode;
}  // namespace engine

namespace Scrumble {

/// Pushes a body of the yard with half of the force; null is nothing to push.
void AddScaledForce(engine::Rigidbody* body, Vector2 force);
void AddScaledForce(engine::Rigidbody* body, Vector2 force, engine::ForceMode mode);

/// From its place in one range to the same place in another, also beyond the ends.
constexpr float Remap(float value, float from1, float to1, float from2, float to2)
{
    return (value - from1) / (to1 - from1) * (to2 - from2) + from2;
}

/// Colours a part of a log line: "<color=#FF0000FF>…</color>".
std::string Colorize(std::string_view message, Color color);
/// The colour as it stands: a name, or digits behind a "#".
std::string Colorize(std::string_view message, std::string_view color);

}  // namespace Scrumble
