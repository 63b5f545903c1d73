/*
 * Finds the group that a thing belongs to, spreads groups out into their contents and answers
 * general questions about locks. Initialise puts the loaded groups into the component library,
 * where TryGetUnlockGroup searches; until then they can't decide for what they list.
 */
#include "game/unlocks/Unlocks.h"

#include <algorithm>

#include "game/catalogue/AssetManager.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/common/Settings.h"
#include "game/unlocks/UnlockAsset.h"

namespace Scrumble {

bool IUnlockableGroup::HasUnlockable(std::string_view id) const
{
    const std::vector<std::string> ids = SubUnlocks();
    return std::find(ids.begin(), ids.end(), id) != ids.end();
}

IUnlockableGroup* IUnlockableGroup::TryGetUnlockGroup(const IUnlockable& unlockable)
{
    const std::string id = unlockable.UnlockID();
    return Constants::FindOfType<IUnlockableGroup>(
        [&](const IUnlockableGroup& group) { return group.HasUnlockable(id); });
}

// The three overloads call one another: a group hands its ids to the list form, which looks each
// up and comes back here. Only what is no group lands in results. A thing reached by two ways is
// added twice, and a group must not lead back to itself, or this would not end.
void IUnlockableGroup::GetNestedUnlockables(IUnlockable& unlockable, std::vector<IUnlockable*>& results)
{
    if (const auto* group = dynamic_cast<const IUnlockableGroup*>(&unlockable))
        GetNestedUnlockables(group->SubUnlocks(), results);
    else
        results.push_back(&unlockable);
}

void IUnlockableGroup::GetNestedUnlockables(std::string_view id, std::vector<IUnlockable*>& results)
{
    if (IUnlockable* unlockable = IUnlockable::TryGetUnlock(id))
        GetNestedUnlockables(*unlockable, results);
}

void IUnlockableGroup::GetNestedUnlockables(const std::vector<std::string>& ids, std::vector<IUnlockable*>& results)
{
    for (const std::string& id : ids)
        GetNestedUnlockables(id, results);
}

Task<void> Unlocks::Initialise()
{
    const std::vector<std::shared_ptr<UnlockAsset>> groups =
        co_await AssetManager::LoadAssetsAsync<UnlockAsset>({"unlocks"});
    for (const std::shared_ptr<UnlockAsset>& group : groups)
        Constants::AddComponentToLibrary(group);
}

bool Unlocks::IsUnlocked(const IComponentID* component)
{
    if (!component)
        return false;
    const auto* unlockable = dynamic_cast<const IUnlockable*>(component);
    return !unlockable || unlockable->IsUnlocked();
}

void Unlocks::MarkAsSeen(const IUnlockable& unlockable)
{
    // Without settings nothing is marked.
    if (SettingsAsset* settings = Settings::Instance())
        settings->unlocks.MarkAsSeen(unlockable.UnlockID());
}

}  // namespace Scrumble
