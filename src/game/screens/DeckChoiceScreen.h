#pragma once

#include "game/Engine.h"

namespace engine {
class Image;
}

namespace Scrumble {

/// The back of a deck's cards, a little turned.
engine::Image& AddTurnedBack(SceneObject& parent, Vector2 center, float size);
/// "uipanel/deckchoicepanel"
void BuildDeckChoice(SceneObject& root);

}  // namespace Scrumble
