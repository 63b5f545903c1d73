/*
 * Scales forces for physics bodies and wraps log text in colour tags. The shorter overloads
 * prepare their arguments and pass them to the fuller ones.
 */
#include "game/catalogue/ScrumbleExtensions.h"

#include <fmt/core.h>

#include <algorithm>

#include "engine/physics/Rigidbody.h"
#include "game/catalogue/Constants.h"

namespace Scrumble {

void AddScaledForce(engine::Rigidbody* body, Vector2 force)
{
    AddScaledForce(body, force, engine::ForceMode::Force);
}

void AddScaledForce(engine::Rigidbody* body, Vector2 force, engine::ForceMode mode)
{
    // Null is tested before the body is asked whether it is destroyed; in both cases the push is
    // dropped.
    if (body && !body->IsDestroyed())
        body->AddForce(force * Constants::PhysicsScale, mode);
}

std::string Colorize(std::string_view message, Color color)
{
    // Clamping keeps each part within two hex digits, and the fraction is cut off: 0.5 gives 127,
    // written 7F, and 2.0 gives FF.
    const auto digits = [](float part) { return int(std::clamp(part, 0.0f, 1.0f) * 255); };
    return Colorize(message, fmt::format("#{:02X}{:02X}{:02X}{:02X}", digits(color.r), digits(color.g), digits(color.b),
                                         digits(color.a)));
}

std::string Colorize(std::string_view message, std::string_view color)
{
    return fmt::format("<color={}>{}</color>", color, message);
}

}  // namespace Scrumble
