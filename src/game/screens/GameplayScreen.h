#pragma once

#include "game/Engine.h"

namespace Scrumble {

/// "uimain/mob": what stands around the yard during a match.
void BuildGameplayScreen(SceneObject& root);

}  // namespace Scrumble
