/*
 * Loads, holds, applies and saves the player's options, which live in shared variables so that
 * screens and settings see the same values. TryLoad fills the lists to choose from, reads the
 * global, local and unlock files, and then brings stored indexes into range. Initialise comes
 * after it and subscribes to the cells, so that later changes reach the audio, the language and
 * the window. The static Settings functions forward to the asset in force, or answer with fixed
 * values while there is none.
 */
#include "game/common/Settings.h"

#include <algorithm>
#include <iterator>
#include <map>

#include "audio/AudioManager.h"
#include "engine/base/Log.h"
#include "engine/json/Fields.h"
#include "foundation/files/Platform.h"
#include "foundation/localisation/Localisation.h"
#include "game/catalogue/CollarData.h"
#include "game/common/GameEvents.h"
#include "game/common/LanguageChanged.h"
#include "game/common/Locator.h"
#include "game/common/ScrumblePlatform.h"
#include "game/common/SharedVariables.h"
#include "game/screens/garden/EnvironmentData.h"
#include "game/screens/garden/EnvironmentIndexVariable.h"
#include "game/unlocks/Decks.h"

namespace engine {

// Stands in the namespace of PhysicsMaterial, where argument-dependent lookup finds it.
static void Describe(Fields& f, PhysicsMaterial& material)
{
    f("friction", material.friction)("bounciness", material.bounciness);
}

}  // namespace engine

namespace Scrumble {

using Tamsel::FileManager;

namespace {

// Goes into the global file and is compared in TryLoad. Changing it makes existing global files
// count as old, which resets the options there and in the local file.
constexpr char kVersion[] = "1.01";

// Not owned. Whoever calls SetInstance keeps the asset alive, and its destructor clears this
// pointer.
SettingsAsset* inForce = nullptr;

std::vector<Tamsel::ILocalisationLanguage*> ValidLanguages()
{
    const Tamsel::ILocalisationManager* localisation = Instance().Localisation;
    return localisation ? localisation->ValidLanguages() : std::vector<Tamsel::ILocalisationLanguage*>();
}

/// Its place in the list.
int LanguageInUse()
{
    const std::vector<Tamsel::ILocalisationLanguage*> languages = ValidLanguages();
    // Current() is asked only when there are languages, which also means that the localisation
    // exists.
    const auto current = languages.empty()
                             ? languages.end()
                             : std::find(languages.begin(), languages.end(), Instance().Localisation->Current());
    // A language that isn't in the list counts as the first one.
    return current == languages.end() ? 0 : int(current - languages.begin());
}

/// At the first start there are no files, which is no error.
Tamsel::LoadResult LoadIfThere(FileManager::IFile& file)
{
    const std::string path = FileManager::FilePath(file);
    const auto& platform = Tamsel::Game::Platform();
    // A backup alone is enough to try loading; the file is missing only when neither is there.
    if (!platform.PathExists(path) && !platform.PathExists(path + ".bak"))
        return Tamsel::LoadResult::Missing;
    return FileManager::LoadFile(file);
}

}  // namespace

// The references bind to cells found by name, so a second asset would share its values with the
// first. `collars` and `languages` are built on `collar` and `language`, which therefore have to
// be declared before them. The first values are set without writing a file.
SettingsAsset::SettingsAsset()
    : gameSpeed(SharedVariables::Int("gameSpeed")),
      musicVolume(SharedVariables::Float("musicVolume")),
      sfxVolume(SharedVariables::Float("sfxVolume")),
      vfxEnabled(SharedVariables::Bool("vfxEnabled")),
      voiceEnabled(SharedVariables::Bool("voiceEnabled")),
      hapticsEnabled(SharedVariables::Bool("hapticsEnabled")),
      collar(SharedVariables::Int("collar")),
      language(SharedVariables::Int("language")),
      palette(SharedVariables::Int("palette")),
      collars(collar),
      languages(language)
{
    Reset(false);
}

SettingsAsset::~SettingsAsset()
{
    // The callbacks capture this object, so they have to end before its members go.
    Dispose();
    if (inForce == this)
        inForce = nullptr;
}

void SettingsAsset::TryLoad()
{
    // A file that can't be read now keeps what it holds: the first values serve meanwhile, and aren't saved.
    loading_ = true;
    // A file without a version leaves this empty, and so counts as old.
    version_.clear();
    // Has to come before the files: the local Reset picks the last of these sizes, and a stored
    // index replaces the current size chosen here.
    local.CacheResolutions();
    languages.values.clear();
    for (const Tamsel::ILocalisationLanguage* one : ValidLanguages())
        languages.values.push_back(one->Title());
    const Tamsel::LoadResult global = LoadIfThere(*this);
    const bool isOld = global && version_ != kVersion;
    // A missing or old file is written anew with the first values. An unreadable one is reset in
    // memory but left alone on disk.
    if (!global || isOld)
        Reset(!global.IsUnreadable());
    // Both files are of the same time, so an old one takes the other with it.
    if (!LoadIfThere(local) || isOld)
        local.Reset(false);
    if (Tamsel::Game::HasCommandLineArg("reset")) {
        // Has to be cleared before the resets, since LocalSettings::Save writes nothing while the
        // asset in force is loading.
        loading_ = false;
        FileManager::GiveUp(local);
        FileManager::GiveUp(*this);
        local.Reset(true);
        Reset(true);
    }
    version_ = kVersion;
    const Tamsel::LoadResult progress = LoadIfThere(unlocks);
    // Unlocks have their own result: an old global file doesn't reset them.
    if (!progress)
        unlocks.Reset(!progress.IsUnreadable());
    HoldChoices();
    // Reset leaves the language alone, so even an old global file still decides it. Without a file
    // that loads, the index follows the language that the localisation already uses. Nothing is
    // subscribed before Initialise, hence the direct call.
    if (global)
        UpdateLanguage();
    else
        language = LanguageInUse();
    loading_ = false;
}

// Brings every stored choice into the range of its list. With three decks, a stored deck 5 becomes
// 2 and a stored -1 becomes 0. While no decks are known the upper limit is left out, so that a
// valid choice isn't lost; Initialise calls this again for that reason.
void SettingsAsset::HoldChoices()
{
    collars.HoldValue();
    languages.HoldValue();
    EnvironmentIndexVariable::Palette().HoldValue();
    local.resIndex.HoldValue();
    local.SelectedDifficultyIndex = std::clamp(local.SelectedDifficultyIndex, 0, 2);
    local.SelectedDeckIndex = std::max(local.SelectedDeckIndex, 0);
    if (!Decks::All().empty())
        local.SelectedDeckIndex = std::min(local.SelectedDeckIndex, int(Decks::All().size()) - 1);
}

// Meant to run once after TryLoad, as each call adds another set of subscriptions. The choices are
// held before the first subscription, so corrections made there don't set off these callbacks.
void SettingsAsset::Initialise()
{
    HoldChoices();  // the decks are known by now
    subscriptions_.push_back(sfxVolume.Add([this](float) { UpdateAudioManager(); }));
    subscriptions_.push_back(musicVolume.Add([this](float) { UpdateAudioManager(); }));
    subscriptions_.push_back(language.Add([this](int) { UpdateLanguage(); }));
    subscriptions_.push_back(local.resIndex.Cell().Add([this](int) { UpdateWindow(); }));
    subscriptions_.push_back(local.screenMode.Add([this](int) { UpdateWindow(); }));
    collars.Preload();
    EnvironmentIndexVariable::Palette().Preload();
    // The loaded size and mode were set before anybody listened, so they are applied here by hand.
    UpdateWindow();
    unlocks.TestForBase();
}

/// Only on a desktop. A phone's screen is what it is.
void SettingsAsset::UpdateWindow()
{
    // The index may be out of range, for instance 0 when the list of sizes is empty. The window
    // then stays as it is.
    const int index = local.resIndex.Value();
    if (!PlatformResolutionOptionsEnabled().Active() || index < 0 || index >= local.resIndex.ItemCount())
        return;
    using Mode = LocalSettings::FullScreenMode;
    const Mode mode = local.ScreenMode();
    engine::Screen::Request({local.resIndex.resolutions[std::size_t(index)],
                             mode == Mode::FullScreenWindow      ? engine::WindowMode::Borderless
                             : mode == Mode::ExclusiveFullScreen ? engine::WindowMode::Fullscreen
                                                                 : engine::WindowMode::Windowed});
}

void SettingsAsset::UpdateAudioManager()
{
    using Sonwick::AudioManager;
    using Group = Sonwick::AudioSettingsGroupType;
    if (!AudioManager::Instance())
        return;
    // One slider serves all groups but music, so a new group of sounds has to be added here to
    // follow it.
    for (const Group group : {Group::SFX, Group::Environment, Group::Foley, Group::VO, Group::UI})
        AudioManager::ChangeAudioSettingsVolume(group, sfxVolume);
    AudioManager::ChangeAudioSettingsVolume(Group::Music, musicVolume);
}

// The event goes out even when no title was found, with the language then in use, or with null
// when there is no localisation. Listeners have to expect null.
void SettingsAsset::UpdateLanguage()
{
    Tamsel::ILocalisationManager* localisation = Instance().Localisation;
    std::string title;
    if (localisation && languages.TryGetTargetItem("", title))
        localisation->SetLanguage(title);
    GameEvents::Post(LanguageChanged(localisation ? localisation->Current() : nullptr));
}

// Assigns through the shared cells, so anyone listening follows. Language, unlocks and the tuning
// numbers keep their values; TryLoad relies on that for the language.
void SettingsAsset::Reset(bool save)
{
    guideEvents.clear();
    gameSpeed = 1;
    musicVolume = 1;
    sfxVolume = 1;
    collar = 0;
    palette = 0;
    vfxEnabled = true;
    voiceEnabled = true;
    hapticsEnabled = true;
    if (save)
        FileManager::SaveFile(*this);
}

// Writes without asking whether loading is under way, unlike LocalSettings::Save.
void SettingsAsset::SaveAll()
{
    FileManager::SaveFile(*this);
    FileManager::SaveFile(local);
    FileManager::SaveFile(unlocks);
}

// Can be called again without effect, since the list is emptied; the destructor does so.
void SettingsAsset::Dispose()
{
    for (engine::Subscription& subscription : subscriptions_)
        subscription.End();
    subscriptions_.clear();
}

float SettingsAsset::GetValue(std::string_view id) const
{
    if (id == "BarkForceDefault")
        return BarkForceDefault;
    if (id == "BarkRadiusDefault")
        return BarkRadiusDefault;
    if (id == "BarkMassMultiplier")
        return BarkMassMultiplier;
    if (id == "BarkDistanceMultiplier")
        return BarkDistanceMultiplier;
    if (id == "BarkDownwardsForceMultiplier")
        return BarkDownwardsForceMultiplier;
    return 0;
}

Color SettingsAsset::GetPriceColor(int price) const
{
    constexpr int kFrom[] = {1, 2, 5, 10, 20, 50, 100, 200, 300, 400, 500};
    // Counts the thresholds that the price has reached. Below 1 gives index 0, a price of 7 has
    // reached 1, 2 and 5 and gives 3, and 500 or more gives 11, the last of twelve colours. White
    // serves when the asset lists fewer colours.
    const auto index = std::size_t(std::upper_bound(std::begin(kFrom), std::end(kFrom), price) - std::begin(kFrom));
    return index < priceColorRanges.size() ? priceColorRanges[index] : Color::White();
}

bool SettingsAsset::HasSeenGuideEvent(std::string_view id) const
{
    return std::find(guideEvents.begin(), guideEvents.end(), id) != guideEvents.end();
}

// Saves at once, so that the tip stays known even if the game ends abruptly. An id isn't compared
// with those present; callers ask HasSeenGuideEvent first if they want it once.
void SettingsAsset::AddGuideEvent(std::string id)
{
    guideEvents.push_back(std::move(id));
    FileManager::SaveFile(*this);
}

bool SettingsAsset::AddUnlock(std::string id)
{
    if (id.empty())
        engine::Log::Error("empty unlock string");
    return unlocks.AddUnlock({std::move(id)});
}

// One description serves both reading and writing. "Version" is written from kVersion but read
// into version_, which lets TryLoad compare the two.
void SettingsAsset::Describe(Fields& f)
{
    // Through the setters, so that whoever shows an option follows.
    const auto option = [&f](const char* name, auto& cell) {
        f(
            name, [&] { return cell.Get(); }, [&](auto value) { cell = value; });
    };
    f("guideEvents", guideEvents, Fields::Replace)
        .Written("Filename", Filename())
        .Written("Extension", Extension())(
            "Version", [] { return std::string(kVersion); },
            [this](std::string value) { version_ = std::move(value); });
    option("GameSpeed", gameSpeed);
    option("MusicVolume", musicVolume);
    option("SfxVolume", sfxVolume);
    option("CollarIndex", collar);
    option("VfxEnabled", vfxEnabled);
    option("VoiceEnabled", voiceEnabled);
    option("HapticsEnabled", hapticsEnabled);
    option("LanguageIndex", language);
    option("PaletteIndex", palette);
    f.Written("PaletteVariable", std::map<std::string, int>{{"Value", palette}});
}

void SettingsAsset::DescribeTuning(Fields& f)
{
    // Gives the key "collar" an object with a "collars" list inside, without making the index
    // variable itself describable that way.
    struct Collars {
        CollarIndexVariable& variable;
        void Describe(Fields& f) { f("collars", variable.collars, Fields::Replace); }
    } collarList{collars};
    f("collar", collarList)("palette", EnvironmentIndexVariable::Palette());
    f("ExtraGoodBonesMultiplier", ExtraGoodBonesMultiplier)("ShowdogBonusMoney", ShowdogBonusMoney);
    f("DefaultLinearDrag", DefaultLinearDrag)("DefaultAngularDrag", DefaultAngularDrag);
    f("DefaultGravityScale", DefaultGravityScale)("DefaultMaterial", DefaultMaterial);
    f("BarkForceDefault", BarkForceDefault)("BarkRadiusDefault", BarkRadiusDefault);
    f("BarkMassMultiplier", BarkMassMultiplier)("BarkDistanceMultiplier", BarkDistanceMultiplier);
    f("BarkDownwardsForceMultiplier", BarkDownwardsForceMultiplier);
    f("SleepyLinearDrag", SleepyLinearDrag)("SleepyAngularDrag", SleepyAngularDrag);
    f("SleepyGravityScale", SleepyGravityScale)("SleepyMassScale", SleepyMassScale);
    f("SleepyMaterial", SleepyMaterial)("BouncyCastleMaterial", BouncyCastleMaterial);
    f("MouseVelocityMaxMagnitudeMobile", MouseVelocityMaxMagnitudeMobile);
    f("MouseVelocityYFactor", MouseVelocityYFactor);
    f("MouseVelocitySampleTimeMobile", MouseVelocitySampleTimeMobile);
    f("MouseVelocityMinDeltaMobile", MouseVelocityMinDeltaMobile);
    f("MouseVelocitySpawnMassMultiplier", MouseVelocitySpawnMassMultiplier);
    f("priceColorRanges", priceColorRanges, Fields::Replace);
}

SettingsAsset::LocalSettings::LocalSettings()
    : resIndex(SharedVariables::Int("resIndex")), screenMode(SharedVariables::Int("screenMode"))
{
}

// Compares width and height alone, so sizes that differ in anything else become one entry. The
// order matters to Reset, which takes the last entry as the largest: 1280x720, 1280x800,
// 1920x1080.
void SettingsAsset::LocalSettings::CacheResolutions()
{
    std::vector<Resolution>& sizes = resIndex.resolutions;
    sizes.clear();
    const auto isSameSize = [](const Resolution& a, const Resolution& b) {
        return a.width == b.width && a.height == b.height;
    };
    for (const Resolution& one : engine::Screen::Resolutions())
        if (std::none_of(sizes.begin(), sizes.end(), [&](const Resolution& known) { return isSameSize(known, one); }))
            sizes.push_back(one);
    std::sort(sizes.begin(), sizes.end(), [](const Resolution& a, const Resolution& b) {
        return a.width != b.width ? a.width < b.width : a.height < b.height;
    });
    const Resolution now{engine::Screen::Width(), engine::Screen::Height()};
    const auto current =
        std::find_if(sizes.begin(), sizes.end(), [&](const Resolution& one) { return isSameSize(one, now); });
    // When the current size isn't among them, as with a freely sized window, the index keeps its
    // value.
    if (current != sizes.end())
        resIndex.SetValue(int(current - sizes.begin()));
}

SettingsAsset::LocalSettings::FullScreenMode SettingsAsset::LocalSettings::ScreenMode() const
{
    const int index = screenMode;
    // The cell holds a place in ScreenModes, not the enum's number: Windowed is 3 in the enum but
    // 2 here. A place outside the array means the borderless window.
    return ScreenModes[index >= 0 && index < int(std::size(ScreenModes)) ? index : 0];
}

void SettingsAsset::LocalSettings::SetScreenMode(FullScreenMode mode)
{
    const auto found = std::find(std::begin(ScreenModes), std::end(ScreenModes), mode);
    screenMode = found == std::end(ScreenModes) ? 0 : int(found - std::begin(ScreenModes));
}

void SettingsAsset::LocalSettings::Reset(bool save)
{
    // The last size is the widest, thanks to the sorting in CacheResolutions. An empty list gives
    // 0 instead of -1.
    resIndex.Cell() = std::max(resIndex.ItemCount() - 1, 0);
    SetScreenMode(FullScreenMode::FullScreenWindow);
    SelectedDogGroup = false;
    preciseSensitivityFactor = 0.45f;
    defaultSensitivity = 0.8f;
    uiSensitivity = 0.2f;
    if (save)
        Save();
}

void SettingsAsset::LocalSettings::Save()
{
    if (!inForce || !inForce->IsLoading())
        FileManager::SaveFile(*this);
}

// The screen mode goes into the file as the enum and not as the place in ScreenModes, so
// reordering that array keeps old files valid. A negative resolution index is raised to 0 here;
// its upper limit follows in HoldChoices, after loading.
void SettingsAsset::LocalSettings::Describe(Fields& f)
{
    f("digiCursorSpeed", digiCursorSpeed)("digiCursorMovePlayerCardToDropZone", digiCursorMovePlayerCardToDropZone)(
        "ControllerCursorMode", ControllerCursorMode)("ControllerHoldToDrag", ControllerHoldToDrag)(
        "ResolutionIndex", [this] { return resIndex.Value(); },
        [this](int index) { resIndex.Cell() = std::max(index, 0); })(
        "ScreenMode", [this] { return ScreenMode(); }, [this](FullScreenMode mode) { SetScreenMode(mode); })(
        "DefaultSensitivity", defaultSensitivity)("UISensitivity", uiSensitivity)(
        "PreciseSensitivityFactor", preciseSensitivityFactor)("SelectedDogGroup", SelectedDogGroup)(
        "SelectedDeckIndex", SelectedDeckIndex)("SelectedDifficultyIndex", SelectedDifficultyIndex)
        .Written("Filename", Filename())
        .Written("Extension", Extension());
}

SettingsAsset* Settings::Instance()
{
    return inForce;
}

// Null is allowed and brings back the fixed answers of the functions below.
void Settings::SetInstance(SettingsAsset* settings)
{
    inForce = settings;
}

bool Settings::NewDogsEnabled::Value() const
{
    return inForce && inForce->local.SelectedDogGroup;
}

void Settings::NewDogsEnabled::SetValue(bool value)
{
    // Without settings the choice is dropped, and Value stays false.
    if (!inForce)
        return;
    inForce->local.SelectedDogGroup = value;
    inForce->local.Save();
}

// The fallbacks here and below match what SettingsAsset::Reset sets: speed 1, full volume, effects
// and haptics on. Keep both in step.
int Settings::GameSpeed()
{
    return inForce ? inForce->gameSpeed.Get() : 1;
}

bool Settings::VFXEnabled()
{
    return !inForce || inForce->vfxEnabled;
}

bool Settings::HapticsEnabled()
{
    return !inForce || inForce->hapticsEnabled;
}

float Settings::MusicVolume()
{
    return inForce ? inForce->musicVolume.Get() : 1;
}

float Settings::SfxVolume()
{
    return inForce ? inForce->sfxVolume.Get() : 1;
}

bool Settings::HasSeenGuide(std::string_view id)
{
    // Without settings no tip counts as seen.
    return inForce && inForce->HasSeenGuideEvent(id);
}

void Settings::AddGuideEvent(std::string id)
{
    if (inForce)
        inForce->AddGuideEvent(std::move(id));
}

void Settings::Save()
{
    if (inForce)
        inForce->SaveAll();
}

// The fallback repeats the field's initial value in SettingsAsset, so a change there belongs here
// too; the same holds for the bonus money.
int Settings::General::ExtraGoodMultiplier()
{
    return inForce ? inForce->ExtraGoodBonesMultiplier : 2;
}

int Settings::General::ShowdogBonusMoney()
{
    return inForce ? inForce->ShowdogBonusMoney : 2;
}

}  // namespace Scrumble
