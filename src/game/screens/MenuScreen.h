#pragma once

#include "game/Engine.h"

namespace Scrumble {

/// "uimenu/mob": the title and the buttons of the main menu.
void BuildMenuScreen(SceneObject& root);

}  // namespace Scrumble
