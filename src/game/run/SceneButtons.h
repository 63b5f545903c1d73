#pragma once

#include <string>

#include "engine/app/Runtime.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/World.h"
#include "game/Engine.h"
#include "game/run/GameManager.h"

namespace Scrumble {

// What buttons can do with scenes and the program.

class LoadScene final : public Component {
public:
    /// At once, without a transition.
    void LoadNextScene(const std::string& scene) { World::Current().LoadScene(scene); }
    void NewGame() { GameManager::Instance()->NewGame(); }
    void ContinueGame() { GameManager::Instance()->ContinueGame(); }
    void GoToMainMenu() { GameManager::Instance()->GoToMainMenu(); }
};

/// The whole game begins anew, without its program: the menu builds what is missing.
class ResetScene final : public Component {
public:
    void _ResetScene()
    {
        if (GameManager* manager = GameManager::Instance())
            manager->Object().Destroy();
        World::Current().LoadScene("Start-Screen");
    }
};

class QuitApplication final : public Component {
public:
    void Quit() { engine::Runtime::Current().Quit(); }
};

}  // namespace Scrumble
