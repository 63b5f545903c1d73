#pragma once

#include "game/Engine.h"

namespace Scrumble {

/// "uipanel/glossarypanel"
void BuildGlossary(SceneObject& root);

}  // namespace Scrumble
