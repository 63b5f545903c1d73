/*
 * Turns a deck and a difficulty into the unlock id that a win leaves behind, and asks the settings
 * whether that id is there.
 */
#include "game/unlocks/IDeck.h"

#include "game/common/Settings.h"

namespace Scrumble {

std::string IDeck::DifficultyID(Difficulty difficulty) const
{
    constexpr const char* kNames[] = {"easy", "medium", "hard"};
    const int number = int(difficulty);
    // For a deck "x", Medium gives "x.complete.medium"; a value outside 0 to 2, say 3, gives
    // "x.complete.3".
    return ID() + ".complete." + (number >= 0 && number < 3 ? kNames[number] : std::to_string(number));
}

bool IDeck::DifficultyCompleted(Difficulty difficulty) const
{
    const SettingsAsset* settings = Settings::Instance();
    return settings && settings->HasUnlock(DifficultyID(difficulty));
}

bool IDeck::DifficultyCompleted(std::string_view difficulty) const
{
    const SettingsAsset* settings = Settings::Instance();
    return settings && settings->HasUnlock(ID() + ".complete." + std::string(difficulty));
}

}  // namespace Scrumble
