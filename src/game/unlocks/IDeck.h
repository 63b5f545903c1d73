#pragma once

#include <string>
#include <string_view>

#include "game/Engine.h"
#include "game/unlocks/IUnlockable.h"

namespace Scrumble {

class ScriptableListCardData;

/// A starting deck, as the player chooses it.
class IDeck : public virtual IUnlockable {
public:
    enum class Difficulty { Easy = 0, Medium = 1, Hard = 2 };

    virtual std::string Title() const = 0;
    virtual std::string Description() const = 0;
    virtual SpritePtr Backing() const = 0;
    virtual SpritePtr Icon() const = 0;
    virtual Color PrimaryColor() const = 0;
    virtual ScriptableListCardData& Cards() = 0;
    virtual const ScriptableListCardData& Cards() const = 0;
    virtual int Order() const = 0;
    virtual bool DifficultiesEnabled() const = 0;
    /// The deck's id, ".complete." and the name of the difficulty: unlocked by a win.
    virtual std::string DifficultyID(Difficulty difficulty) const;
    virtual bool DifficultyCompleted(Difficulty difficulty) const;
    virtual bool DifficultyCompleted(std::string_view difficulty) const;

    static bool CompareDecks(const IDeck* a, const IDeck* b) { return a->Order() < b->Order(); }
};

}  // namespace Scrumble
