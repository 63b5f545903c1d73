/*
 * Loads the interface for the game or the main menu, from the platform's address or a default one,
 * and spawns it below the scene's root object in place of the previous one.
 */
#include "game/interface/SceneRoot.h"

#include "engine/base/Log.h"
#include "engine/objects/World.h"
#include "game/catalogue/AssetManager.h"
#include "game/common/Locator.h"
#include "game/common/ScrumblePlatform.h"
#include "game/interface/UIPanel.h"

namespace Scrumble {

SceneRoot* SceneRoot::Instance()
{
    return Scrumble::Instance().SceneRoot.Get();
}

Task<void> SceneRoot::InitialiseGameplay()
{
    const IScrumblePlatform* platform = Scrumble::Instance().Platform();
    co_await Load(platform ? platform->GameplayUIAddress() : "uimain", "GameplayUI", false);
}

Task<void> SceneRoot::InitialiseMainMenu()
{
    const IScrumblePlatform* platform = Scrumble::Instance().Platform();
    co_await Load(platform ? platform->MenuUIAddress() : "uimenu", "MenuUI", true);
}

// The strings are taken by value because they must outlive the waits of the coroutine.
Task<void> SceneRoot::Load(std::string address, std::string what, bool activatePanel)
{
    engine::World& world = engine::World::Current();
    const Ref<SceneRoot> root = world.Find<SceneRoot>();
    // Set even when nothing was found, so Instance() doesn't keep the root of an earlier scene.
    Scrumble::Instance().SceneRoot = root;
    if (!root) {
        Log::Error("Could not find SceneRoot in scene " + world.ActiveScene().Name());
        co_return;
    }
    const std::shared_ptr<Template> source = co_await AssetManager::LoadAssetAsync<Template>(address, {}, {}, true);
    if (!source) {
        Log::Error("Could not find " + what + " asset " + address);
        co_return;
    }
    // The root may have gone during the load. If the same template is already in place, it stays
    // and its panel isn't activated again.
    if (!root || (root->UIRoot && root->source_ == source.get()))
        co_return;

    if (root->UIRoot)
        root->UIRoot->Destroy();
    SceneObject& interface = engine::World::Current().Spawn(*source, &root->Object());
    root->UIRoot = &interface;
    root->source_ = source.get();
    if (UIPanel* panel = interface.Get<UIPanel>(); panel && activatePanel)
        panel->Activate();
    // After a spawn the caller goes on a frame later; the early exits skip this wait.
    co_await engine::NextFrame();
}

}  // namespace Scrumble
