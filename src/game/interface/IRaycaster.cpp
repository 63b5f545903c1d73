/*
 * Counts named locks in one table and closes the canvases whose lock is held. Adding or removing a
 * lock changes only its count; a canvas follows when UpdateLocks or UpdateFromLocks is called for
 * it afterwards. ClearLocks empties the table and raises its number, by which a holder can tell
 * that its lock is gone.
 */
#include "game/interface/IRaycaster.h"

#include <algorithm>
#include <map>

#include "engine/base/Log.h"
#include "engine/interface/Canvas.h"
#include "engine/objects/SceneObject.h"

namespace Scrumble {

namespace {

constexpr int kMostLocks = 100;
// The transparent comparison lets find take a string_view without building a string.
std::map<std::string, int, std::less<>> locks;
int lockTable = 0;

engine::Canvas* CanvasOf(const IRaycaster& raycaster)
{
    // A raycaster need not be a component; one that isn't has no canvas, counts as closed and
    // ignores being switched.
    const auto* component = dynamic_cast<const Component*>(&raycaster);
    return component ? component->Object().Get<engine::Canvas>() : nullptr;
}

}  // namespace

bool IRaycaster::EnableRaycasts() const
{
    const engine::Canvas* canvas = CanvasOf(*this);
    return canvas && canvas->hitTesting;
}

void IRaycaster::SetEnableRaycasts(bool enabled)
{
    if (engine::Canvas* canvas = CanvasOf(*this)) {
        canvas->hitTesting = enabled;
        // Set together with the value, whether it opens or closes the canvas.
        canvas->overrideHitTesting = true;
    }
}

void IRaycaster::Init()
{
    ClearLocks();
}

bool IRaycaster::LockActive(std::string_view id)
{
    return CountLocks(id) != 0;
}

int IRaycaster::CountLocks(std::string_view id)
{
    const auto lock = locks.find(id);
    return lock == locks.end() ? 0 : lock->second;
}

void IRaycaster::AddRaycasterLock(std::initializer_list<std::string_view> ids)
{
    for (const std::string_view id : ids) {
        int& count = locks[std::string(id)];
        // A new lock starts at 0 and becomes 1; from 100 on the count stays at 100.
        count = std::min(count + 1, kMostLocks);
    }
}

void IRaycaster::RemoveRaycasterLock(std::initializer_list<std::string_view> ids)
{
    // An unknown lock is not created, and one at 0 stays there instead of going to -1.
    for (const std::string_view id : ids)
        if (const auto lock = locks.find(id); lock != locks.end())
            lock->second = std::max(lock->second - 1, 0);
}

void IRaycaster::ClearLocks()
{
    locks.clear();
    ++lockTable;
}

int IRaycaster::LockTable()
{
    return lockTable;
}

void IRaycaster::UpdateFromLocks(IRaycaster& raycaster)
{
    raycaster.SetEnableRaycasts(!LockActive(raycaster.RaycasterID()));
}

void IRaycaster::UpdateLocks(SceneObject* root)
{
    if (!root)
        return;
    // Those on the object itself also while it is inactive.
    for (IRaycaster* raycaster : root->GetAll<IRaycaster>())
        UpdateFromLocks(*raycaster);
    // One that both passes find is given the same value twice.
    for (IRaycaster* raycaster : root->GetAllInChildren<IRaycaster>())
        UpdateFromLocks(*raycaster);
}

void IRaycaster::UpdateLocks(Component* root)
{
    if (root)
        UpdateLocks(&root->Object());
}

void IRaycaster::DebugLocks()
{
    std::string line = "IRaycaster - Current locks: ";
    for (const auto& [id, count] : locks)
        if (count > 0)
            line += id + ", ";
    Log::Info(line);
}

}  // namespace Scrumble
