#pragma once

#include "engine/objects/Component.h"
#include "game/Engine.h"
#include "game/run/GameManager.h"

namespace Scrumble {

/// For a button: back to the menu, and from there out of the program.
class QuitMatch final : public Component {
public:
    void TryQuitMatch() { GameManager::Instance()->QuitMatch(); }
};

}  // namespace Scrumble
