/*
 * Turns haptic types into vibration patterns, picks button pictures for the controller in use, and
 * answers the interface's questions about the device. The flags ask the platform registered with
 * the locator afresh at each call, so they follow it when it changes. Haptic support shows in a
 * platform's type rather than in a setting, while the other options come from its virtual methods.
 */
#include "game/common/ScrumblePlatform.h"

#include <algorithm>

#include "engine/app/Runtime.h"
#include "engine/base/System.h"
#include "engine/devices/SdlEvents.h"
#include "game/catalogue/AssetManager.h"
#include "game/common/Locator.h"
#include "game/interface/InputManager.h"

namespace Scrumble {

namespace {

using HapticType = ScrumbleHaptics::HapticType;

struct Pulse {
    int milliseconds;
    int amplitude;  ///< 1 to 255; 0 for a rest
};

// Pulses and rests in playing order. Nope, for example, swells through 85, 155 and 255 with two
// rests of 100 ms, 290 ms in all.
std::vector<Pulse> PresetOf(HapticType type)
{
    switch (type) {
        case HapticType::Selection:
            return {{15, 40}};
        case HapticType::LightImpact:
            return {{30, 85}};
        case HapticType::MediumImpact:
            return {{45, 155}};
        case HapticType::HeavyImpact:
            return {{45, 255}};
        case HapticType::RigidImpact:
            return {{15, 210}};
        case HapticType::SoftImpact:
            return {{45, 40}};
        case HapticType::Nope:
            return {{30, 85}, {100, 0}, {30, 155}, {100, 0}, {30, 255}};
        case HapticType::Error:
            return {{30, 155}, {80, 0}, {30, 155}, {80, 0}, {65, 255}, {80, 0}, {15, 85}};
        case HapticType::Success:
            return {{30, 40}, {200, 0}, {30, 210}};
        case HapticType::Warning:
            return {{30, 210}, {200, 0}, {30, 40}};
        case HapticType::None:
            break;
    }
    return {};
}

}  // namespace

// A cross-cast to the haptic interface, so a platform gains haptics by inheriting it, as Mobile
// does, and needs no override.
bool IScrumblePlatform::EnableHaptics() const
{
    return dynamic_cast<const IScrumbleHapticPlatform*>(this) != nullptr;
}

void Platform::Mobile::TriggerHaptic(HapticType type)
{
    engine::System::Vibration vibration;
    // Vibrate takes seconds and a strength from 0 to 1: {45, 155} becomes 0.045 and about 0.61.
    for (const Pulse& pulse : PresetOf(type))
        vibration.push_back({float(pulse.milliseconds) / 1000, float(pulse.amplitude) / 255});
    // None has no pulses, so it ends here without a call to the system.
    if (!vibration.empty())
        engine::System::Vibrate(std::move(vibration));
}

std::string Platform::Desktop::PlatformName() const
{
    return IScrumblePlatform::PlatformName() + " Standalone";
}

SpritePtr Platform::Desktop::GetGlyph(std::string_view id) const
{
    return GetControllerGlyph(id);
}

SpritePtr GetControllerGlyph(std::string_view id)
{
    const InputManager* input = InputManager::Instance();
    const bool isGamepad = input && input->CurrentInputDevice() == engine::DeviceKind::Gamepad;
    // One DualShock among the listed gamepads is enough. With another kind of device in use, or no
    // input manager, the list isn't searched and the "_xbox" picture is asked for.
    const bool isDualShock = isGamepad && std::ranges::any_of(engine::Runtime::Current().devices.Gamepads(),
                                                              engine::IsDualShock, &engine::Gamepad::id);
    return AssetManager::TryGetGlyph(std::string(id) + (isDualShock ? "_playstation" : "_xbox"));
}

// Without a platform the flag is off, as are the three below.
bool PlatformReportingEnabled::Active() const
{
    const IScrumblePlatform* platform = Instance().Platform();
    return platform && platform->EnableReporting();
}

bool PlatformResolutionOptionsEnabled::Active() const
{
    const IScrumblePlatform* platform = Instance().Platform();
    return platform && platform->EnableResolutionOptions();
}

bool PlatformLanguageOptionsEnabled::Active() const
{
    const IScrumblePlatform* platform = Instance().Platform();
    return platform && platform->EnableLanguageOptions();
}

bool PlatformHapticOptionEnabled::Active() const
{
    const IScrumblePlatform* platform = Instance().Platform();
    return platform && platform->EnableHaptics();
}

}  // namespace Scrumble
