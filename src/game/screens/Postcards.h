#pragma once

#include "game/Engine.h"

namespace Scrumble {

// "uipanel/postcard_win", "…_lose" and "…_endless": how a run ends.

void BuildWinPostcard(SceneObject& root);
void BuildLosePostcard(SceneObject& root);
void BuildEndlessPostcard(SceneObject& root);

}  // namespace Scrumble
