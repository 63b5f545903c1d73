#include "game/unlocks/IUnlockable.h"

#include "game/catalogue/ComponentRegistry.h"
#include "game/common/Settings.h"
#include "game/unlocks/Unlocks.h"

namespace Scrumble {

bool IUnlockable::IsUnlocked() const
{
    if (const IUnlockableGroup* group = IUnlockableGroup::TryGetUnlockGroup(*this))
        return group->IsUnlocked();
    const SettingsAsset* settings = Settings::Instance();
    return !settings || settings->HasUnlock(UnlockID());
}

bool IUnlockable::IsSeen() const
{
    const SettingsAsset* settings = Settings::Instance();
    return settings && settings->unlocks.IsSeen(UnlockID());
}

IUnlockable* IUnlockable::TryGetUnlock(std::string_view id)
{
    return Constants::FindOfType<IUnlockable>([&](const IUnlockable& unlock) { return unlock.UnlockID() == id; });
}

}  // namespace Scrumble
