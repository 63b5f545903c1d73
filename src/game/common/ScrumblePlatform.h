#pragma once

#include <string>
#include <string_view>

#include "foundation/files/Platform.h"
#include "game/Engine.h"
#include "game/effects/ScrumbleHaptics.h"

namespace Scrumble {

/// What the screens and the input have to know of the device.
class IScrumblePlatform : public Tamsel::Platform::IAtomicSavingPlatform {
public:
    virtual std::string MenuUIAddress() const { return "uimenu"; }
    virtual std::string GameplayUIAddress() const { return "uimain"; }
    virtual bool EnableReporting() const { return true; }
    virtual bool EnableResolutionOptions() const { return false; }
    virtual bool EnableLanguageOptions() const { return true; }
    virtual bool EnableHaptics() const;
    virtual float CursorSensitivityModifier() const { return 1; }
    /// The picture of a controller's button; empty for none.
    virtual SpritePtr GetGlyph(std::string_view id) const { return {}; }

    // No store stands behind the game yet.
    bool SetStat(std::string_view statId, int value, bool store) override { return false; }
    bool IncrementStat(std::string_view statId, int value, bool store) override { return false; }
    bool UnlockAchievement(std::string_view achievementId) override { return false; }
    bool OpenStorePage() override { return false; }
    bool UploadData() override { return false; }
    bool EnableTextFields() const override { return true; }
};

class IScrumbleHapticPlatform {
public:
    virtual ~IScrumbleHapticPlatform() = default;
    virtual void TriggerHaptic(ScrumbleHaptics::HapticType type) = 0;
};

namespace Platform {

/// Phones, whatever their make.
class Mobile : public IScrumblePlatform, public IScrumbleHapticPlatform {
public:
    std::string MenuUIAddress() const override { return "uimenu/mob"; }
    std::string GameplayUIAddress() const override { return "uimain/mob"; }
    void TriggerHaptic(ScrumbleHaptics::HapticType type) override;
};

/// The one that the game runs with.
class Android final : public Mobile {
public:
    Tamsel::Platform::DeviceType Type() const override { return Tamsel::Platform::DeviceType::Android; }
};

class IOS final : public Mobile {
public:
    Tamsel::Platform::DeviceType Type() const override { return Tamsel::Platform::DeviceType::IPhone; }
};

class Desktop final : public IScrumblePlatform {
public:
    Tamsel::Platform::DeviceType Type() const override { return Tamsel::Platform::DeviceType::Desktop; }
    std::string PlatformName() const override;
    bool EnableResolutionOptions() const override { return true; }
    SpritePtr GetGlyph(std::string_view id) const override;
};

}  // namespace Platform

/// The button of the controller in use, or an empty picture.
SpritePtr GetControllerGlyph(std::string_view id);

/// A switch that parts of the interface follow.
class IFlag {
public:
    virtual ~IFlag() = default;
    virtual bool Active() const = 0;
};

class PlatformReportingEnabled final : public IFlag {
public:
    bool Active() const override;
};
class PlatformResolutionOptionsEnabled final : public IFlag {
public:
    bool Active() const override;
};
class PlatformLanguageOptionsEnabled final : public IFlag {
public:
    bool Active() const override;
};
class PlatformHapticOptionEnabled final : public IFlag {
public:
    bool Active() const override;
};

}  // namespace Scrumble
