/*
 * Takes named locks on construction and gives them back through the game manager, or directly
 * through the raycaster while there is none. The table number remembered at construction ties them
 * to the table they were taken in.
 */
#include "game/interface/InteractionLocks.h"

#include <utility>

#include "game/interface/IRaycaster.h"
#include "game/run/GameManager.h"

namespace Scrumble {

InteractionLocks::InteractionLocks(std::initializer_list<std::string_view> ids)
    : ids_(ids.begin(), ids.end()), table_(IRaycaster::LockTable())
{
    if (GameManager* manager = GameManager::Instance())
        manager->AddLocks(ids);
    else
        IRaycaster::AddRaycasterLock(ids);
}

// `other` keeps no ids, so its destructor gives nothing back.
InteractionLocks::InteractionLocks(InteractionLocks&& other) noexcept
    : ids_(std::exchange(other.ids_, {})), table_(other.table_)
{
}

InteractionLocks& InteractionLocks::operator=(InteractionLocks&& other) noexcept
{
    if (this == &other)
        return *this;
    // The new ones are held already, so nothing opens for an instant.
    Release();
    ids_ = std::exchange(other.ids_, {});
    table_ = other.table_;
    return *this;
}

void InteractionLocks::Release()
{
    // Emptied first, so a second call finds nothing to release.
    const std::vector<std::string> ids = std::exchange(ids_, {});
    // Otherwise a lock of the same name in the newer table would be lifted.
    if (table_ != IRaycaster::LockTable())
        return;
    for (const std::string& id : ids) {
        if (GameManager* manager = GameManager::Instance())
            manager->RemoveLocks({id});
        else
            IRaycaster::RemoveRaycasterLock({id});
    }
}

}  // namespace Scrumble
