/*
 * Answers whether a thing is unlocked or seen by its unlock id in the settings, and finds a thing
 * by that id.
 */
#include "game/unlocks/IUnlockable.h"

#include "game/catalogue/ComponentRegistry.h"
#include "game/common/Settings.h"
#include "game/unlocks/Unlocks.h"

namespace Scrumble {

bool IUnlockable::IsUnlocked() const
{
    // A group can be listed by another group, so the question climbs until one is listed nowhere.
    // The lists must not form a circle.
    if (const IUnlockableGroup* group = IUnlockableGroup::TryGetUnlockGroup(*this))
        return group->IsUnlocked();
    const SettingsAsset* settings = Settings::Instance();
    // Without settings a thing counts as unlocked, though IsSeen then says false.
    return !settings || settings->HasUnlock(UnlockID());
}

bool IUnlockable::IsSeen() const
{
    const SettingsAsset* settings = Settings::Instance();
    return settings && settings->unlocks.IsSeen(UnlockID());
}

IUnlockable* IUnlockable::TryGetUnlock(std::string_view id)
{
    const auto matches = [&](const IUnlockable& unlock) { return unlock.UnlockID() == id; };
    // What comes with a group from the start has the id of that group.
    if (IUnlockable* group = Constants::FindOfType<IUnlockable>([&](const IUnlockable& unlock) {
            return dynamic_cast<const IUnlockableGroup*>(&unlock) && matches(unlock);
        }))
        return group;
    return Constants::FindOfType<IUnlockable>(matches);
}

}  // namespace Scrumble
