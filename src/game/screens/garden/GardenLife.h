#pragma once

#include "game/Engine.h"

namespace Scrumble {

/// Snow falls through a layer of the garden.
void AddSnow(SceneObject& layer);
/// Fireflies glow above its meadow.
void AddFireflies(SceneObject& layer);

}  // namespace Scrumble
