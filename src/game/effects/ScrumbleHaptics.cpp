/*
 * Picks a vibration from the size of a dog or the force of a bark and passes it on if the setting
 * allows it and the platform supports haptics.
 */
#include "game/effects/ScrumbleHaptics.h"

#include "game/common/Locator.h"
#include "game/common/ScrumblePlatform.h"
#include "game/common/Settings.h"
#include "game/yard/MergeEvent.h"
#include "game/yard/YardEntity.h"
#include "game/yard/traits/Barky.h"

namespace Scrumble {

void ScrumbleHaptics::TriggerHaptic(HapticType type)
{
    if (type == HapticType::None || !Settings::HapticsEnabled())
        return;
    if (auto* platform = dynamic_cast<IScrumbleHapticPlatform*>(Instance().Platform()))
        platform->TriggerHaptic(type);
}

void ScrumbleHaptics::Merge(const MergeEvent& merge)
{
    const auto& results = merge.ResultingEntities;
    // The first resulting dog decides; without one there is no vibration.
    if (!results.empty() && results.front())
        TriggerHaptic(OfMerge(results.front()->Size()));
}

void ScrumbleHaptics::Bark(const Barky& barky)
{
    const YardEntity* dog = barky.ThisEntity();
    TriggerHaptic(OfBark(dog ? dog->Size() : 0, barky.barkAdditionalForce));
}

ScrumbleHaptics::HapticType ScrumbleHaptics::OfMerge(int size)
{
    if (size <= 0)
        return HapticType::None;
    if (size <= 5)
        return HapticType::LightImpact;
    return size <= 9 ? HapticType::MediumImpact : HapticType::HeavyImpact;
}

ScrumbleHaptics::HapticType ScrumbleHaptics::OfBark(int size, float additionalForce)
{
    // Counts upwards through the consecutive light, medium and heavy impacts: a dog of size 7 with
    // additional force gives 6 + 1 + 1 = 8, the heavy one.
    return HapticType(int(HapticType::LightImpact) + (size > 6) + (additionalForce > 0));
}

}  // namespace Scrumble
