#pragma once

#include <optional>

#include "engine/devices/InputEvent.h"

union SDL_Event;

namespace engine {

/// What an event of the system means for the devices; nothing for one that isn't about them. `points` is the size of
/// the window as the system counts the mouse, `pixels` its size on the screen.
std::optional<InputEvent> Translate(const SDL_Event& event, Vector2 points, Vector2 pixels);

/// Whether this gamepad has the signs of a PlayStation on its buttons, and not letters.
bool IsDualShock(int pad);

}  // namespace engine
