/*
 * Builds the start screen, the gameplay and the reset scene in code, and registers a builder for
 * each under its name. The start screen also brings the lasting game manager into being, if there
 * is none yet. The gameplay builder makes no manager, so it relies on the start screen having been
 * built before.
 */
#include "game/flow/templates/Scenes.h"

#include "audio/MusicManager.h"
#include "engine/assets/Assets.h"
#include "engine/objects/World.h"
#include "foundation/localisation/Localisation.h"
#include "game/catalogue/AssetManager.h"
#include "game/flow/DifficultyManager.h"
#include "game/flow/GameManager.h"
#include "game/flow/ImpactFrame.h"
#include "game/flow/ParticleManager.h"
#include "game/flow/ResetSceneManager.h"
#include "game/flow/ResetVariablesOnStart.h"
#include "game/flow/Settings.h"
#include "game/interface/InputManager.h"
#include "game/interface/SceneRoot.h"
#include "game/interface/TransitionManager.h"
#include "game/interface/UIHighlight.h"
#include "game/interface/templates/Frame.h"
#include "game/screens/GardenSounds.h"
#include "game/screens/templates/Garden.h"
#include "game/screens/templates/ParticleLooks.h"
#include "game/yard/templates/Yard.h"

namespace Scrumble {

namespace {

/// Lives as long as the program. Everything stands before any of it wakes up, so that the manager is the first.
void BuildGameManager(Scene& lasting)
{
    lasting.Create("Music Manager").Add<Sonwick::MusicManager>();
    SceneObject& object = lasting.Create("GameManager");
    // The object sleeps while its parts are added and wired. Anything new that the manager needs
    // when it wakes up belongs between here and SetActive(true).
    object.SetActive(false);
    auto& manager = object.Add<GameManager>();
    manager.Autosave = GameManager::OnNewHand | GameManager::OnExit | GameManager::OnShuffle;
    manager.localisationManager = engine::Assets::LoadNow<Tamsel::LocalisationManager>("Localisation");
    // Without the asset the manager keeps the settings it was created with.
    if (const auto settings = engine::Assets::LoadNow<SettingsAsset>("Settings"))
        manager.settings = settings;
    AddCamera(object);
    manager.InputManager = &AddInput(object);
    manager.highlight = &AddHighlight(object);
    manager.transitionManager = &AddTransition(object);
    manager.ParticleManager = &object.AddChild("Particles").Add<ParticleManager>();
    // The pools need the particle manager from the line above, and are filled before it wakes up.
    AddParticlePools(*manager.ParticleManager);
    manager.assetManager = &object.AddChild("Assets").Add<AssetManager>();
    object.SetActive(true);
}

void AddSounds(Scene& scene, const char* song)
{
    scene.Create("Sounds").Add<GardenSounds>().song = song;
}

void BuildStartScreen(Scene& scene)
{
    scene.Create("SceneRoot").Add<SceneRoot>();
    AddMenuGarden(scene);
    AddSounds(scene, "music_menu_loop");
    // The player may come back to this screen. The check keeps a second manager from being made,
    // and a second music manager with it, since both are created in the same call.
    if (!GameManager::Instance())
        BuildGameManager(World::Current().LastingScene());
}

void BuildGameplay(Scene& scene)
{
    scene.Create("SceneRoot").Add<SceneRoot>();
    SceneObject& rules = scene.Create("Rules");
    rules.Add<ResetVariablesOnStart>();
    rules.Add<ImpactFrame>();
    rules.Add<DifficultyManager>();
    AddYard(scene);
    AddYardGarden(scene);
    AddSounds(scene, "music_yard_loop");
}

void BuildReset(Scene& scene)
{
    // The scene holds this one object, whose component starts the new game.
    scene.Create("ResetSceneManager").Add<ResetSceneManager>();
}

}  // namespace

void RegisterScenes(World& world)
{
    world.RegisterScene("Start-Screen", BuildStartScreen);
    world.RegisterScene("Gameplay", BuildGameplay);
    world.RegisterScene("Reset", BuildReset);
}

}  // namespace Scrumble
