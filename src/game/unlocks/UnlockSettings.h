#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Tracked.h"
#include "engine/tasks/Task.h"
#include "foundation/files/FileManager.h"
#include "game/Engine.h"

namespace Scrumble {

/// What the player has discovered, and how often he has played: a file of its own, which outlives a reset of the
/// options.
class UnlockSettings final : public Tamsel::FileManager::IFileEncrypted, public Tamsel::FileManager::IFileSaveBuffered {
public:
    std::vector<std::string> unlocks{"base"};
    std::vector<std::string> newUnlocks;   ///< since the last check; not saved
    std::vector<std::string> seenUnlocks;  ///< looked at by the player
    int winCounter = 0;
    int playCounter = 0;

    /// True if at least one of them is new.
    bool AddUnlock(const std::vector<std::string>& ids);
    bool HasUnlock(std::string_view id) const;
    bool IsSeen(std::string_view id) const;
    void MarkAsSeen(std::string_view id);

    /// Money that swindling tags keep track of from run to run.
    int Swindled() const { return swindledAmount_; }
    void SetSwindled(int amount);

    /// A run has ended. Some things are unlocked by the number of runs.
    void UpdatePlayCounter(bool win);
    void TestCounterUnlocks();
    /// Adds what everybody has.
    void TestForBase();
    /// Announces the new ones, each after the last was dealt with.
    Task<void> CheckNewUnlocks();
    void Reset(bool save);

    std::string Filename() const override { return "nothingspecial"; }
    std::string Extension() const override { return ".global"; }
    void Describe(Fields& f) override;
    void CatchUp(const engine::JsonValue& saved, const engine::JsonValue& before) override;

private:
    int swindledAmount_ = 0;
};

}  // namespace Scrumble
