#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/tasks/Task.h"
#include "foundation/Events.h"
#include "game/Engine.h"
#include "game/unlocks/IUnlockable.h"

namespace Scrumble {

/// Posted for each new unlock.
struct IUnlockable::OnUnlock : Tamsel::IMetaEvent {
    explicit OnUnlock(IUnlockable* unlock) : unlock(unlock) {}
    IUnlockable* unlock;  ///< part of the catalogue, which outlives the event
};

/// Things that are unlocked together, whatever each of them says for itself.
class IUnlockableGroup : public virtual IUnlockable {
public:
    virtual std::vector<std::string> SubUnlocks() const = 0;
    virtual bool HasUnlockable(std::string_view id) const;

    /// The first group that lists it, or null.
    static IUnlockableGroup* TryGetUnlockGroup(const IUnlockable& unlockable);
    /// Adds everything that comes with it, also through groups within groups. Ids that nothing has are skipped.
    static void GetNestedUnlockables(IUnlockable& unlockable, std::vector<IUnlockable*>& results);
    static void GetNestedUnlockables(std::string_view id, std::vector<IUnlockable*>& results);
    static void GetNestedUnlockables(const std::vector<std::string>& ids, std::vector<IUnlockable*>& results);
};

/// The flea has something to say about it.
class IUnlockableWithBark : public virtual IUnlockable {
public:
    virtual std::string GuideEventID() const = 0;
    virtual float PreDelay() const { return 0.5f; }  ///< seconds until the flea speaks
};

/// Questions about what the player has discovered.
class Unlocks {
public:
    /// Loads the groups in which things are unlocked together.
    static Task<void> Initialise();

    static bool IsLocked(const IUnlockable& unlockable) { return !unlockable.IsUnlocked(); }
    /// Whatever can't be locked is unlocked; nothing at all is not.
    static bool IsUnlocked(const IComponentID* component);
    static bool IsSeen(const IUnlockable& unlockable) { return unlockable.IsSeen(); }
    static void MarkAsSeen(const IUnlockable& unlockable);
};

}  // namespace Scrumble
