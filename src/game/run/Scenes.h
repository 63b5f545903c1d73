#pragma once

#include "game/Engine.h"

namespace Scrumble {

/// Makes the scenes known to the world: "Start-Screen", "Gameplay" and "Reset".
void RegisterScenes(World& world);

}  // namespace Scrumble
