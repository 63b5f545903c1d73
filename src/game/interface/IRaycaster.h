#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "game/Engine.h"

namespace Scrumble {

/// A part of the interface that can be closed to touches by a named lock.
///
/// Locks are counted: "gameplay" (hand, yard and what is shown during a match), "deck", "physics" (the bodies in the
/// yard), "ui" (panels and buttons), "settings". The table is shared by everybody; who holds a lock for the length of a
/// call or of a panel takes an `InteractionLocks`.
class IRaycaster {
public:
    virtual ~IRaycaster() = default;

    /// The lock that closes it.
    virtual std::string RaycasterID() const { return "gameplay"; }
    /// Whether touches reach the canvas on its object; false if there is none.
    virtual bool EnableRaycasts() const;
    virtual void SetEnableRaycasts(bool enabled);

    static void Init();  ///< at the start of the program
    static bool LockActive(std::string_view id);
    static void AddRaycasterLock(std::initializer_list<std::string_view> ids);
    static void RemoveRaycasterLock(std::initializer_list<std::string_view> ids);
    static void ClearLocks();
    /// How often a lock is held.
    static int CountLocks(std::string_view id);
    /// Grows when all locks are cleared, so that nobody gives one back that is gone.
    static int LockTable();

    /// Applies the locks to an object and everything active below it.
    static void UpdateLocks(SceneObject* root);
    static void UpdateLocks(Component* root);
    static void UpdateFromLocks(IRaycaster& raycaster);
    static void DebugLocks();
};

}  // namespace Scrumble
