/*
 * Sets up a world with one camera in which a test can spawn single templates by their address. The
 * constructor first clears what highlights, panels and shared variables keep in statics, then
 * registers the data classes and the screens. LoadContent adds the environments and the language
 * on top of that, and Show loads a template and spawns it. The destructor clears the global state
 * again, so that one test does not leak into the next.
 */
#pragma once

#include "audio/SoundBank.h"
#include "audio/assets/AudioBus.h"
#include "audio/assets/AudioRTPC.h"
#include "audio/assets/VoltageControlledAmplifier.h"
#include "audio/music/MusicSection.h"
#include "engine/app/Runtime.h"
#include "engine/assets/Assets.h"
#include "engine/draw/GraphicsDevice.h"
#include "engine/draw/Picture.h"
#include "engine/view/Camera.h"
#include "engine/view/Screen.h"
#include "engine/view/SortingLayers.h"
#include "foundation/localisation/Localisation.h"
#include "game/catalogue/Table.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/common/SharedVariables.h"
#include "game/interface/UIHighlight.h"
#include "game/interface/UIPanel.h"
#include "game/screens/Screens.h"
#include "game/screens/garden/EnvironmentData.h"
#include "game/screens/garden/EnvironmentIndexVariable.h"

namespace Scrumble {

/// Room for single screens, without a game around them.
class ScreenWorld {
public:
    // With draws false there is no graphics device: device_ stays null and the runtime gets the
    // same flag.
    explicit ScreenWorld(bool draws = false)
        : device_(draws ? engine::GraphicsDevice::CreateOffscreen() : nullptr), runtime({.draws = draws})
    {
        UIHighlight::Initialize();
        UIPanel::Init();
        SharedVariables::ResetStatics();
        Instance().Localisation = nullptr;  // that of the game before has gone
        engine::SortingLayers::Set({"Default", "Shop", "DogWash", "DeckPeek", "Highlight"});
        // Static, so the table is built once and stays in place however many of these rooms one
        // process makes.
        static const engine::DataClass classes[] = {
            Table::Class(),
            engine::DataClass::Of<Sonwick::AudioRTPCAsset>("AudioRTPCAsset"),
            engine::DataClass::Of<Sonwick::AudioBus>("AudioBus"),
            engine::DataClass::Of<Sonwick::VoltageControlledAmplifier>("VoltageControlledAmplifier"),
            engine::DataClass::Of<Sonwick::SoundBank>("SoundBank"),
            engine::DataClass::Of<Sonwick::MusicSection>("MusicSection"),
            engine::DataClass::Of<Tamsel::LocalisationLanguage>("LocalisationLanguage"),
            engine::DataClass::Of<EnvironmentData>("EnvironmentData"),
            engine::DataClass::Of<RandomEnvironmentData>("RandomEnvironmentData"),
        };
        engine::Assets::SetDataClasses(classes);
        RegisterScreens();
        runtime.world.Create("camera").Add<engine::Camera>();
    }
    ~ScreenWorld()
    {
        // LoadContent appends its four themes to a palette that is shared, so they must not
        // outlast this room.
        EnvironmentIndexVariable::ResetStatics();
        // The locator holds a raw pointer to what localisation_ owns, so it is cleared before that
        // member goes.
        Instance().Localisation = nullptr;
        // The size is global too, and a test may have set another.
        engine::Screen::SetSize(1920, 1080);
    }

    /// The themes that are shipped, and English.
    void LoadContent()
    {
        for (const char* name : {"Sunny", "Dusk", "Night", "Snow"})
            EnvironmentIndexVariable::Palette().environments.push_back(
                engine::Assets::LoadNow<EnvironmentData>(std::string("Environments/") + name));
        localisation_ = std::make_shared<Tamsel::LocalisationManager>();
        localisation_->languages.Add(engine::Assets::LoadNow<Tamsel::LocalisationLanguage>("english"));
        localisation_->Initialise("en", "en");
        Instance().Localisation = localisation_.get();
    }
    // The loaded template is dereferenced at once, so the address has to exist.
    SceneObject& Show(const char* address) { return runtime.world.Spawn(*engine::Assets::LoadNow<Template>(address)); }

private:
    // Members go in reverse order: the runtime below goes first, while the device, the
    // localisation and the events are still there.
    std::unique_ptr<engine::GraphicsDevice> device_;
    std::shared_ptr<Tamsel::LocalisationManager> localisation_;

public:
    GameEvents events;
    engine::Runtime runtime;
};

}  // namespace Scrumble
