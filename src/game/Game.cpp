/*
 * Prepares the engine for this game and opens the start scene. Begin() clears the statics, hands
 * over the layers and the table of data classes, registers what can be created and only then loads
 * a scene. The settings get an entry of their own in that table, which differs from the usual one
 * in how a file is read.
 */
#include "game/Game.h"

#include "audio/SoundBank.h"
#include "audio/assets/AudioBus.h"
#include "audio/assets/AudioConfig.h"
#include "audio/assets/AudioRTPC.h"
#include "audio/assets/VoltageControlledAmplifier.h"
#include "audio/effects/AudioBasicReverb.h"
#include "audio/effects/AudioDynamicReverb.h"
#include "audio/effects/AudioOcclusion.h"
#include "audio/music/MusicSection.h"
#include "engine/app/Runtime.h"
#include "engine/assets/Assets.h"
#include "engine/view/SortingLayers.h"
#include "foundation/localisation/Localisation.h"
#include "game/catalogue/CollarData.h"
#include "game/catalogue/FTUEDeckAsset.h"
#include "game/catalogue/Table.h"
#include "game/common/Settings.h"
#include "game/common/Statics.h"
#include "game/run/Scenes.h"
#include "game/screens/Screens.h"
#include "game/screens/garden/EnvironmentData.h"
#include "game/shops/Shops.h"
#include "game/unlocks/UnlockAsset.h"
#include "game/yard/Bodies.h"
#include "look/palette/PaletteLibrary.h"
#include "look/palette/StyleLibrary.h"
#include "look/palette/StyleSettings.h"

namespace Scrumble {

namespace {

/// The file of the settings holds what designers tune; the player's options have files of their own.
constexpr engine::DataClass SettingsClass()
{
    // Starts from the usual entry and replaces its reading alone, so the rest of it works as for
    // the other classes.
    engine::DataClass result = engine::DataClass::Of<SettingsAsset>("SettingsAsset");
    result.read = [](const engine::AnyAsset& asset, const engine::JsonValue& json, std::string_view place) {
        // The reader fills whatever has a Describe(). This wrapper offers one that leads to
        // DescribeTuning(), so a settings file can reach the tuned values and nothing else.
        struct Tuning {
            // A reference, so the values land in the asset itself and the wrapper can go when
            // reading is done.
            SettingsAsset& settings;
            void Describe(engine::Fields& f) { settings.DescribeTuning(f); }
        } tuning{*asset.As<SettingsAsset>()};
        engine::ReadJsonValue(json, tuning, place);
    };
    return result;
}

/// The classes of the files in assets/data. Those that others refer to come first.
const engine::DataClass kDataClasses[] = {
    Table::Class(),
    engine::DataClass::Of<Tamsel::IndexLibrary>("IndexLibrary"),
    engine::DataClass::Of<Tamsel::PaletteLibrary>("PaletteLibrary"),
    engine::DataClass::Of<Tamsel::StyleLibrary>("StyleLibrary"),
    engine::DataClass::Of<Tamsel::StyleSettings>("StyleSettings"),
    engine::DataClass::Of<Sonwick::AudioRTPCAsset>("AudioRTPCAsset"),
    engine::DataClass::Of<Sonwick::AudioRTPCXProvider>("AudioRTPCXProvider"),
    engine::DataClass::Of<Sonwick::AudioBus>("AudioBus"),
    engine::DataClass::Of<Sonwick::VoltageControlledAmplifier>("VoltageControlledAmplifier"),
    engine::DataClass::Of<Sonwick::AudioMaterialConfig>("AudioMaterialConfig"),
    engine::DataClass::Of<Sonwick::AudioOcclusionConfig>("AudioOcclusionConfig"),
    engine::DataClass::Of<Sonwick::DynamicReverbConfig>("DynamicReverbConfig"),
    engine::DataClass::Of<Sonwick::BasicReverbConfig>("BasicReverbConfig"),
    engine::DataClass::Of<Sonwick::SoundBank>("SoundBank"),
    engine::DataClass::Of<Sonwick::MusicSection>("MusicSection"),
    engine::DataClass::Of<Sonwick::AudioConfig>("AudioConfig"),
    engine::DataClass::Of<Tamsel::LocalisationLanguage>("LocalisationLanguage"),
    engine::DataClass::Of<Tamsel::LocalisationManager>("LocalisationManager"),
    SettingsClass(),
    engine::DataClass::Of<CollarData>("CollarData"),
    engine::DataClass::Of<RandomCollarData>("RandomCollarData"),
    engine::DataClass::Of<EnvironmentData>("EnvironmentData"),
    engine::DataClass::Of<RandomEnvironmentData>("RandomEnvironmentData"),
    engine::DataClass::Of<DeckAsset>("DeckAsset"),
    engine::DataClass::Of<FTUEDeckAsset>("FTUEDeckAsset"),
    engine::DataClass::Of<UnlockAsset>("UnlockAsset"),
};

}  // namespace

void Begin(engine::Runtime& runtime)
{
    // Comes before the registrations, so that they start from cleared statics and aren't
    // themselves cleared again.
    ResetStatics();
    // Layers go by name, and Card::OverrideSorting() takes such a name as text; whoever renames
    // one here has to follow up where it is used.
    engine::SortingLayers::Set({"Default", "Shop", "DogWash", "DeckPeek", "Highlight"});
    // An asset class that is to be read from assets/data needs a row in the table, behind the
    // classes it refers to. The table is static, so it outlives this call.
    engine::Assets::SetDataClasses(kDataClasses);
    // Has to run before LoadScene(), which asks for its scene by name.
    RegisterScenes(runtime.world);
    RegisterScreens();
    RegisterShops();
    RegisterBodies();
    // Stays last: from here on objects of the scene may be created, and these may need the data
    // classes, screens, shops and bodies from above.
    runtime.world.LoadScene("Start-Screen");
}

}  // namespace Scrumble
