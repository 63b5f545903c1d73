#pragma once

#include <string>

#include "engine/objects/World.h"
#include "engine/tasks/Task.h"
#include "game/Engine.h"

namespace Scrumble {

/// Stands at the root of each scene and carries the interface of the situation: that of a match or that of the menu.
class SceneRoot : public Component {
public:
    Ref<SceneObject> UIRoot;

    /// That of the current scene, or null.
    static SceneRoot* Instance();

    // Put the interface that the platform names in the place of the old one.
    static Task<void> InitialiseGameplay();
    static Task<void> InitialiseMainMenu();

private:
    static Task<void> Load(std::string address, std::string what, bool activatePanel);

    Ref<Template> source_;  ///< what the interface was made from
};

}  // namespace Scrumble
