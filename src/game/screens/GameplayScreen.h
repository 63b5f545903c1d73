#pragma once

#include "game/Engine.h"

namespace Scrumble {

/// Marks what goals, money and tags need on the screen.
inline constexpr char kEconomyTag[] = "Economy";

/// "uimain/mob": what stands around the yard during a match.
void BuildGameplayScreen(SceneObject& root);

}  // namespace Scrumble
