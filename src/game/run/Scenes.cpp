/*
 * Builds the scenes in code and registers each builder with the world under its name. The start
 * screen also puts the manager, with input, overlay, particles, music and assets, into the lasting
 * scene, where it outlives scene changes. Components that need references before they wake are
 * added to an inactive object, which is activated once it is complete.
 */
#include "game/run/Scenes.h"

#include "audio/music/MusicSection.h"
#include "audio/music/MusicTrigger.h"
#include "engine/assets/Assets.h"
#include "engine/objects/World.h"
#include "foundation/localisation/Localisation.h"
#include "game/catalogue/AssetManager.h"
#include "game/catalogue/CollarData.h"
#include "game/common/Settings.h"
#include "game/effects/EffectHost.h"
#include "game/effects/ImpactFrame.h"
#include "game/effects/MusicInBackground.h"
#include "game/effects/ParticleLooks.h"
#include "game/effects/ParticleManager.h"
#include "game/interface/Frame.h"
#include "game/interface/InputManager.h"
#include "game/interface/SceneRoot.h"
#include "game/interface/TransitionManager.h"
#include "game/interface/UIHighlight.h"
#include "game/run/DifficultyManager.h"
#include "game/run/GameManager.h"
#include "game/run/ResetSceneManager.h"
#include "game/run/ResetVariablesOnStart.h"
#include "game/screens/garden/EnvironmentData.h"
#include "game/screens/garden/EnvironmentIndexVariable.h"
#include "game/screens/garden/Garden.h"
#include "game/screens/garden/GardenSounds.h"
#include "game/screens/garden/YardMusic.h"
#include "game/screens/guide/GuideManager.h"
#include "game/yard/Yard.h"

namespace Scrumble {

namespace {

/// Lives as long as the program. Everything stands before any of it wakes up, so that the manager is the first.
void BuildGameManager(Scene& lasting)
{
    SceneObject& object = lasting.Create("GameManager");
    object.SetActive(false);
    auto& manager = object.Add<GameManager>();
    manager.Autosave = GameManager::OnNewHand | GameManager::OnExit | GameManager::OnShuffle;
    manager.localisationManager = engine::Assets::LoadNow<Tamsel::LocalisationManager>("Localisation");
    // When the asset can't be found, the settings that the manager already has stay in place.
    if (const auto settings = engine::Assets::LoadNow<SettingsAsset>("Settings"))
        manager.settings = settings;
    manager.DisciplinePrefab = engine::Assets::LoadNow<Template>("uipanel/discipline");
    AddCamera(object);
    manager.InputManager = &AddInput(object);
    manager.highlight = &AddHighlight(object);
    manager.transitionManager = &AddTransition(object);
    manager.ParticleManager = &object.AddChild("Particles").Add<ParticleManager>();
    // Fills the particle manager created just above, so it can't move before that line.
    AddParticlePools(*manager.ParticleManager);
    manager.ParticleManager->Object().Add<EffectHost>();
    object.AddChild("Music").Add<MusicInBackground>();
    AddGuide(object);
    manager.assetManager = &object.AddChild("Assets").Add<AssetManager>();
    // Only here do the components wake up, with the pointers above already set. Whatever they need
    // on waking has to be assigned before this.
    object.SetActive(true);
}

// The name serves twice: "Menu" makes the object "Music Menu" and loads the section "Music/Menu".
// The trigger is returned so that the caller can hand it on.
Sonwick::MusicTrigger& AddSong(Scene& scene, const std::string& name, bool playOnStart)
{
    SceneObject& object = scene.Create("Music " + name);
    // Inactive until both fields are set, or else the trigger would wake without its music and
    // without knowing whether to play.
    object.SetActive(false);
    auto& trigger = object.Add<Sonwick::MusicTrigger>();
    trigger.music = engine::Assets::LoadNow<Sonwick::MusicSection>("Music/" + name);
    trigger.playOnStart = playOnStart;
    object.SetActive(true);
    return trigger;
}

void BuildStartScreen(Scene& scene)
{
    scene.Create("SceneRoot").Add<SceneRoot>();
    AddMenuGarden(scene);
    scene.Create("Sounds").Add<GardenSounds>();
    AddSong(scene, "Menu", true);
    // Coming back to the menu finds the manager in place. After ResetScene has destroyed it and
    // loaded this scene, a new one is built here.
    if (!GameManager::Instance())
        BuildGameManager(World::Current().LastingScene());
}

/// What the player leaves to chance is chosen before anybody shows it or sounds like it.
void ChooseRandomLooks()
{
    // Without settings, a collar or a theme, that choice is skipped and the scene is built all the
    // same.
    if (const SettingsAsset* settings = Settings::Instance())
        if (const auto collar = settings->collars.Target())
            collar->SetAsTarget();
    if (const auto theme = EnvironmentIndexVariable::CurrentTheme())
        theme->SetAsTarget();
}

void BuildGameplay(Scene& scene)
{
    // Has to stay ahead of everything that is built below, which may already look or sound like
    // the choice.
    ChooseRandomLooks();
    scene.Create("SceneRoot").Add<SceneRoot>();
    SceneObject& rules = scene.Create("Rules");
    rules.Add<ResetVariablesOnStart>();
    rules.Add<ImpactFrame>();
    rules.Add<DifficultyManager>();
    AddYard(scene);
    AddYardGarden(scene);
    scene.Create("Sounds").Add<GardenSounds>();
    auto& music = scene.Create("Music").Add<YardMusic>();
    // Neither song plays on start. YardMusic keeps pointers to both triggers, which live in the
    // same scene as it does.
    music.yard = &AddSong(scene, "Yard", false);
    music.endless = &AddSong(scene, "Endless", false);
}

void BuildReset(Scene& scene)
{
    scene.Create("ResetSceneManager").Add<ResetSceneManager>();
}

}  // namespace

void RegisterScenes(World& world)
{
    // Other code asks for scenes by these exact strings: ResetScene loads "Start-Screen", and
    // ResetSceneManager compares the target of a change with "Reset". A name changed here has to
    // change there too.
    world.RegisterScene("Start-Screen", BuildStartScreen);
    world.RegisterScene("Gameplay", BuildGameplay);
    world.RegisterScene("Reset", BuildReset);
}

}  // namespace Scrumble
