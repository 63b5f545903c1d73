#pragma once

#include "game/Engine.h"

namespace Scrumble {

/// "uipanel/settingspanel"
void BuildSettings(SceneObject& root);

}  // namespace Scrumble
