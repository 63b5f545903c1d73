#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/events/Event.h"
#include "engine/objects/Tracked.h"
#include "engine/physics/PhysicsMaterial.h"
#include "engine/tasks/Task.h"
#include "foundation/Game.h"
#include "foundation/files/FileManager.h"
#include "game/Engine.h"
#include "game/catalogue/IndexVariable.h"
#include "game/unlocks/UnlockSettings.h"

namespace Scrumble {

/// The player's options, and the numbers that designers tune.
class SettingsAsset final : public engine::Tracked,
                            public Tamsel::Game::IGameSettings,
                            public Tamsel::FileManager::IFileSaveBuffered {
public:
    /// Options that belong to the device, in a file of their own.
    class LocalSettings final : public Tamsel::FileManager::IFileSaveBuffered {
    public:
        /// As they stand in the file; `screenMode` counts them in the order of the options.
        enum class FullScreenMode { ExclusiveFullScreen = 0, FullScreenWindow = 1, Windowed = 3 };
        static constexpr FullScreenMode ScreenModes[] = {FullScreenMode::FullScreenWindow,
                                                         FullScreenMode::ExclusiveFullScreen, FullScreenMode::Windowed};

        LocalSettings();

        ResolutionIndexVariable resIndex;
        Shared<int>& screenMode;
        float defaultSensitivity = 0.6f;
        float uiSensitivity = 0.2f;
        float preciseSensitivityFactor = 0.2f;
        float digiCursorSpeed = 1000;
        bool digiCursorMovePlayerCardToDropZone = true;
        bool ControllerCursorMode = true;
        bool ControllerHoldToDrag = false;
        bool SelectedDogGroup = false;  ///< the second group of dog pictures
        int SelectedDeckIndex = 1;
        int SelectedDifficultyIndex = 0;

        /// The sizes of this screen, narrow ones first, each once.
        void CacheResolutions();
        FullScreenMode ScreenMode() const;
        void SetScreenMode(FullScreenMode mode);
        void Reset(bool save);
        void Save();
        std::string Filename() const override { return "settings"; }
        std::string Extension() const override { return ".local"; }
        void Describe(Fields& f) override;
    };

    SettingsAsset();
    ~SettingsAsset() override;

    Shared<int>& gameSpeed;
    Shared<float>& musicVolume;
    Shared<float>& sfxVolume;
    Shared<bool>& vfxEnabled;
    Shared<bool>& voiceEnabled;
    Shared<bool>& hapticsEnabled;
    Shared<int>& collar;
    Shared<int>& language;
    Shared<int>& palette;
    CollarIndexVariable collars;    ///< to choose from with `collar`
    StringIndexVariable languages;  ///< to choose from with `language`, by their titles
    LocalSettings local;
    UnlockSettings unlocks;
    std::vector<std::string> guideEvents;  ///< tips already shown

    int ExtraGoodBonesMultiplier = 2;
    int ShowdogBonusMoney = 2;
    float DefaultLinearDrag = 0.1f, DefaultAngularDrag = 0.05f, DefaultGravityScale = 1;
    engine::PhysicsMaterial DefaultMaterial;
    float BarkForceDefault = 5, BarkRadiusDefault = 4;
    float BarkMassMultiplier = 1, BarkDistanceMultiplier = 1, BarkDownwardsForceMultiplier = 1;
    float SleepyLinearDrag = 5, SleepyAngularDrag = 3, SleepyGravityScale = 3, SleepyMassScale = 10;
    std::optional<engine::PhysicsMaterial> SleepyMaterial;  ///< the default one when unset
    engine::PhysicsMaterial BouncyCastleMaterial;
    float MouseVelocityMaxMagnitudeMobile = 1, MouseVelocityYFactor = 0.7f;
    float MouseVelocitySampleTimeMobile = 0.05f, MouseVelocityMinDeltaMobile = 0.1f;
    float MouseVelocitySpawnMassMultiplier = 2;
    std::vector<Color> priceColorRanges;  ///< twelve, from free to dear

    float MouseVelocityMaxMagnitude() const { return MouseVelocityMaxMagnitudeMobile; }
    float MouseVelocitySampleTime() const { return MouseVelocitySampleTimeMobile; }
    float MouseVelocityMinDelta() const { return MouseVelocityMinDeltaMobile; }

    /// Reads the three files. What can't be read, or is of another version, starts anew.
    void TryLoad();
    /// Music and birds begin with these volumes, before anything else is ready.
    void UpdateAudioManager();
    /// From here on changes of volume and language take effect at once.
    void Initialise();
    void Reset(bool save);
    void SaveAll();
    void Dispose();
    bool IsLoading() const { return loading_; }

    /// One of the bark values, by the name of its field; 0 for any other name.
    float GetValue(std::string_view id) const override;
    Color GetPriceColor(int price) const;
    bool HasSeenGuideEvent(std::string_view id) const;
    void AddGuideEvent(std::string id);
    bool AddUnlock(std::string id);
    bool HasUnlock(std::string_view id) const { return unlocks.HasUnlock(id); }
    Task<void> CheckNewUnlocks() { return unlocks.CheckNewUnlocks(); }

    std::string Filename() const override { return "settings"; }
    std::string Extension() const override { return ".global"; }
    void Describe(Fields& f) override;
    /// The numbers that designers tune, which are an asset and are never saved.
    void DescribeTuning(Fields& f);

private:
    /// Files may name what isn't there (any more).
    void HoldChoices();
    void UpdateWindow();
    void UpdateLanguage();

    std::string version_;
    std::vector<engine::Subscription> subscriptions_;
    bool loading_ = false;
};

/// The short way to the settings in force. Without any, as in small tests, the first values hold.
class Settings {
public:
    template <class T>
    class ISettingsValue {
    public:
        virtual ~ISettingsValue() = default;
        virtual T Value() const = 0;
        virtual void SetValue(T value) = 0;
    };
    /// Whether the second group of dog pictures is chosen. Setting it saves it.
    class NewDogsEnabled final : public ISettingsValue<bool> {
    public:
        bool Value() const override;
        void SetValue(bool value) override;
    };

    static SettingsAsset* Instance();
    static void SetInstance(SettingsAsset* settings);

    static int GameSpeed();
    static bool VFXEnabled();
    static bool HapticsEnabled();
    static float MusicVolume();
    static float SfxVolume();
    static bool HasSeenGuide(std::string_view id);
    static void AddGuideEvent(std::string id);
    static bool Exists() { return Instance() != nullptr; }
    static void Save();

    struct General {
        static int ExtraGoodMultiplier();
        static int ShowdogBonusMoney();
        static constexpr bool AllowLogoSkip = true;
    };
};

}  // namespace Scrumble
