#pragma once

#include "game/Engine.h"

namespace Scrumble {

class EnvironmentManager;

// What is drawn in the world, from back to front, as orders in the layer "Default". Dogs and whatever else moves in the
// yard lie between 0 and 9.
constexpr int kOrderOfBackdrop = -10;
constexpr int kOrderOfForeground = 10;  ///< walls, grass and earth hide what sticks out of the yard
constexpr int kOrderOfScreens = 20;
constexpr int kOrderOfParticles = 30;
// In the layer "Highlight".
constexpr int kOrderOfPanels = 1;
constexpr int kOrderOfShade = 8;
constexpr int kOrderOfConfetti = 9;
constexpr int kOrderOfPostcards = 10;

/// "environments/garden": sky, trees and fence behind the dogs; grass, earth, bowl and ball before them.
void BuildGarden(SceneObject& root);
/// "environments/garden_snow" and "environments/garden_night": the same with flakes, or with fireflies.
void BuildSnowyGarden(SceneObject& root);
void BuildNightGarden(SceneObject& root);

/// The garden around the yard, with the walls of that.
EnvironmentManager& AddYardGarden(Scene& scene);
/// The garden behind the menu.
EnvironmentManager& AddMenuGarden(Scene& scene);

}  // namespace Scrumble
