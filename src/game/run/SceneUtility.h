#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/tasks/Task.h"
#include "foundation/Events.h"
#include "game/Engine.h"

namespace Scrumble {

/// Changes scenes behind the transition overlay.
class SceneUtility {
public:
    enum class LoadState { Invalid = 0, Loading = 1, Ready = 2, Completed = 3 };

    /// Posted at each stage of a change.
    struct LoadEvent : Tamsel::IMetaEvent {
        explicit LoadEvent(std::string sceneID) : SceneID(std::move(sceneID)) {}
        const std::string SceneID;
        LoadState State = LoadState::Invalid;
        float Progress = 0;
    };

    using Continuation = std::function<Task<void>(std::string scene)>;

    /// The continuation prepares the new scene while it is still covered. Nothing happens, and it isn't called, when
    /// the scene is already there.
    static Task<void> GoToScene(std::string scene, Continuation callback = {});
    static Task<void> LoadSceneAsync(std::string scene);

    static bool IsChanging();
    /// Of the change that is going on, or of the last one.
    static const std::shared_ptr<LoadEvent>& ActiveLoadEvent();
    static void ResetStatics();
};

}  // namespace Scrumble
