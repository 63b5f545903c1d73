#pragma once

#include "game/Engine.h"

namespace Scrumble {

class InputManager;
class ScrumbleCamera;
class TransitionManager;
class UIHighlight;

// What stands around every scene for as long as the game runs: the children of the game manager.

ScrumbleCamera& AddCamera(SceneObject& parent);
InputManager& AddInput(SceneObject& parent);  ///< with the event system and the touch scheme
TransitionManager& AddTransition(SceneObject& parent);
UIHighlight& AddHighlight(SceneObject& parent);

}  // namespace Scrumble
