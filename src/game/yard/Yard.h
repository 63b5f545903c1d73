#pragma once

#include "game/Engine.h"

namespace Scrumble {

/// Puts the yard into a scene: ground, walls, the line that nobody may rest above, whoever watches over it all, the
/// parent of the dogs, and the merges. The garden around it is another matter.
void AddYard(Scene& scene);

}  // namespace Scrumble
