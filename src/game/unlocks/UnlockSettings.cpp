/*
 * Keeps the ids that the player has unlocked, those still to be announced and those he has seen,
 * along with his counters. AddUnlock puts an id in both unlocks and newUnlocks; CheckNewUnlocks
 * later empties newUnlocks and posts an event for each. The end of a run raises the counters,
 * which can unlock groups whose ids carry a number.
 */
#include "game/unlocks/UnlockSettings.h"

#include <algorithm>
#include <charconv>
#include <map>

#include "engine/json/Json.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/common/GameEvents.h"
#include "game/run/SceneUtility.h"
#include "game/unlocks/Unlocks.h"

namespace Scrumble {

using Tamsel::FileManager;

namespace {

bool Contains(const std::vector<std::string>& list, std::string_view id)
{
    return std::find(list.begin(), list.end(), id) != list.end();
}

}  // namespace

bool UnlockSettings::AddUnlock(const std::vector<std::string>& ids)
{
    bool added = false;
    for (const std::string& id : ids) {
        // A seen id is refused even if it is not in unlocks. Ids are added one by one, so a
        // duplicate within the list is dropped too.
        if (id.empty() || HasUnlock(id) || IsSeen(id))
            continue;
        unlocks.push_back(id);
        newUnlocks.push_back(id);
        added = true;
    }
    if (added)
        FileManager::SaveFile(*this);
    return added;
}

bool UnlockSettings::HasUnlock(std::string_view id) const
{
    return Contains(unlocks, id);
}

bool UnlockSettings::IsSeen(std::string_view id) const
{
    return Contains(seenUnlocks, id);
}

// Does not save by itself, unlike AddUnlock.
void UnlockSettings::MarkAsSeen(std::string_view id)
{
    if (!IsSeen(id))
        seenUnlocks.emplace_back(id);
    std::erase(newUnlocks, id);
}

void UnlockSettings::UpdatePlayCounter(bool win)
{
    if (win)
        ++winCounter;
    ++playCounter;
    TestCounterUnlocks();
    // AddUnlock saves only if a group was earned, but the counters have to be written after each
    // run.
    FileManager::SaveFile(*this);
}

void UnlockSettings::TestCounterUnlocks()
{
    const std::vector<IUnlockableGroup*> groups = Constants::GetAllOfType<IUnlockableGroup>();
    const auto addUpTo = [&](std::string_view prefix, int counter) {
        std::map<int, std::string> earned;  // the first to be earned is announced first
        for (const IUnlockableGroup* group : groups) {
            const std::string id = group->UnlockID();
            // Stays -1 if the prefix is missing or no number follows it. "unlock.win5" gives 5 and
            // is earned from the fifth win on.
            int number = -1;
            if (id.starts_with(prefix))
                std::from_chars(id.data() + prefix.size(), id.data() + id.size(), number);
            if (number >= 0 && number <= counter)
                earned.emplace(number, id);
        }
        for (const auto& [number, id] : earned)
            AddUnlock({id});
    };
    addUpTo("unlock.win", winCounter);
    addUpTo("unlock.play", playCounter);
}

void UnlockSettings::SetSwindled(int amount)
{
    if (amount == swindledAmount_)
        return;
    swindledAmount_ = amount;
    FileManager::SaveFile(*this);
}

void UnlockSettings::TestForBase()
{
    // These go past newUnlocks, so they are not announced.
    for (const char* id : {"base", "unlock.update2.base"})
        if (!HasUnlock(id))
            unlocks.emplace_back(id);
}

Task<void> UnlockSettings::CheckNewUnlocks()
{
    // What is unlocked meanwhile is announced at the next check.
    const std::vector<std::string> announced = std::exchange(newUnlocks, {});
    for (auto id = announced.begin(); id != announced.end(); ++id) {
        IUnlockable* unlock = IUnlockable::TryGetUnlock(*id);
        if (!unlock)
            continue;
        co_await GameEvents::Post(IUnlockable::OnUnlock(unlock));
        // If the scene changes during b of a, b and c, then b and c go back in front of what was
        // added meanwhile.
        if (SceneUtility::IsChanging()) {
            // Its panel went with the menu, before the player had put it away. It waits for the next one.
            newUnlocks.insert(newUnlocks.begin(), id, announced.end());
            co_return;
        }
    }
}

void UnlockSettings::Reset(bool save)
{
    unlocks = {"base"};
    newUnlocks.clear();
    seenUnlocks.clear();
    winCounter = playCounter = 0;
    if (save)
        FileManager::SaveFile(*this);
}

void UnlockSettings::CatchUp(const engine::JsonValue& saved, const engine::JsonValue& before)
{
    const auto sum = [&](const char* name, int now) {
        // Adds what was counted here to what the file holds: before 10, now 12 and saved 15 make
        // 17.
        return int(saved[name].AsInteger() + now - before[name].AsInteger());
    };
    const int wins = sum("winCounter", winCounter), plays = sum("playCounter", playCounter);
    IFile::CatchUp(saved, before);
    // Put back after IFile::CatchUp, so that the sums hold whatever it did to the counters.
    winCounter = wins;
    playCounter = plays;
    for (const engine::JsonValue& known : saved["unlocks"])
        std::erase(newUnlocks, known.AsText());
    // The sum can reach a number that neither side had reached alone.
    TestCounterUnlocks();
}

void UnlockSettings::Describe(Fields& f)
{
    f("unlocks", unlocks, Fields::Replace)("seenUnlocks", seenUnlocks, Fields::Replace)("winCounter", winCounter)(
        "playCounter", playCounter)("Swindled", swindledAmount_)
        .Written("Filename", Filename())
        .Written("Extension", Extension());
}

}  // namespace Scrumble
