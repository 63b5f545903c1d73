/*
 * Runs a scene change as a coroutine: cover the screen, wait for the assets, load the scene, let
 * the continuation prepare it, uncover. The latest request is kept in `active`, and a change
 * compares its own event with that after its waits, so that a replaced one drops out. Listeners
 * follow the stages through the posted event.
 */
#include "game/run/SceneUtility.h"

#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/interface/Graphic.h"
#include "engine/objects/World.h"
#include "game/catalogue/AssetManager.h"
#include "game/common/GameEvents.h"
#include "game/interface/TransitionManager.h"
#include "game/run/GameManager.h"

namespace Scrumble {

using engine::Log;
using TransitionState = TransitionManager::TransitionState;

namespace {

std::shared_ptr<SceneUtility::LoadEvent> active;
// Shared by all changes: a second request made while the overlay is closing waits for that same
// move instead of starting another.
Task<void> covering;

bool IsGoingOn(const SceneUtility::LoadEvent& event)
{
    return event.State == SceneUtility::LoadState::Loading || event.State == SceneUtility::LoadState::Ready;
}

/// A change that fails or gives way to another one must not look as if it went on for ever.
struct EndOfChange {
    std::shared_ptr<SceneUtility::LoadEvent> event;
    ~EndOfChange()
    {
        if (IsGoingOn(*event))
            event->State = SceneUtility::LoadState::Invalid;
    }
};

Task<void> MoveOverlay(TransitionState state)
{
    GameManager* manager = GameManager::Instance();
    TransitionManager* overlay = manager ? manager->TransitionManager() : nullptr;
    return overlay ? overlay->MoveToState(state) : Task<void>();
}

Task<void> WaitForAssets(std::shared_ptr<SceneUtility::LoadEvent> event)
{
    // The managers are looked up anew in each round, since they may be gone after the frame in
    // between.
    while (AssetManager::Instance() && !AssetManager::Initialised()) {
        const int completion = AssetManager::Instance()->LoadCompletion;
        GameManager* manager = GameManager::Instance();
        if (manager && manager->TransitionManager() && manager->TransitionManager()->loadingText)
            manager->TransitionManager()->loadingText->SetText(std::to_string(completion) + "%");
        event->Progress = float(completion) / 50;
        co_await GameEvents::Post(event);
        co_await engine::NextFrame();
    }
}

}  // namespace

bool SceneUtility::IsChanging()
{
    return active && IsGoingOn(*active);
}

Task<void> SceneUtility::GoToScene(std::string scene, Continuation callback)
{
    // During a change its target counts, not the scene that still stands. On the way from
    // "Gameplay" to "Reset", asking for "Reset" does nothing, but asking for "Gameplay" starts a
    // change back.
    if (IsChanging() ? active->SceneID == scene : World::Current().ActiveScene().Name() == scene)
        co_return;

    // Whoever asks last decides: an older change that is still going on stops at its next step.
    const auto event = std::make_shared<LoadEvent>(scene);
    event->State = LoadState::Loading;
    active = event;
    const EndOfChange end{event};

    if (covering.IsDone())
        covering = MoveOverlay(TransitionState::Enter);
    co_await covering;
    if (active != event)
        co_return;

    co_await WaitForAssets(event);
    if (active != event)
        co_return;
    co_await LoadSceneAsync(scene);
    // Stands before the check, so that time runs again even if this change was replaced during the
    // load.
    engine::Time::SetPaused(false);  // a run that is left stands still
    if (active != event)
        co_return;

    // Ready still counts as going on, so IsChanging() holds until the overlay has opened.
    event->State = LoadState::Ready;
    event->Progress = 1;
    co_await GameEvents::Post(event);
    if (callback)
        co_await callback(scene);
    // The continuation may itself have asked for another scene. The overlay then stays closed for
    // that change.
    if (active != event)
        co_return;

    co_await MoveOverlay(TransitionState::Exit);
    event->State = LoadState::Completed;
    co_await GameEvents::Post(event);
}

Task<void> SceneUtility::LoadSceneAsync(std::string scene)
{
    // A failed load is only logged: GoToScene carries on to the continuation and uncovers the
    // screen all the same.
    try {
        co_await World::Current().LoadScene(scene);
    } catch (const std::exception&) {
        Log::Error("Error loading scene: " + scene);
    }
}

const std::shared_ptr<SceneUtility::LoadEvent>& SceneUtility::ActiveLoadEvent()
{
    return active;
}

void SceneUtility::ResetStatics()
{
    // A change that is still waiting finds at its next check that its event is no longer the
    // active one, and stops.
    active = nullptr;
    covering = {};
}

}  // namespace Scrumble
