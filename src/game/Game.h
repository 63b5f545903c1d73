#pragma once

namespace engine {
class Runtime;
}

namespace Scrumble {

/// Tells the engine what it has to know of this game (layers, scenes, assets) and opens the first scene.
void Begin(engine::Runtime& runtime);

}  // namespace Scrumble
