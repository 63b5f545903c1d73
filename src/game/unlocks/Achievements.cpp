/*
 * Holds the catalogue of achievements and stats, and passes progress on to the platform. The three
 * reporting methods share one lookup and keep nothing themselves, so a report made while there is
 * no platform is dropped, not saved for later.
 */
#include "game/unlocks/Achievements.h"

#include "foundation/Game.h"
#include "foundation/files/Platform.h"

namespace Scrumble {

namespace {

// Looked up anew on each call, so a manager that is set later is picked up without any setup here.
Tamsel::Platform::IPlatform* PlatformOrNull()
{
    // Null before there is a manager, and also when the manager has no platform; callers test the
    // result once for both.
    return Tamsel::Game::manager ? Tamsel::Game::manager->Platform() : nullptr;
}

}  // namespace

std::vector<Achievements::Achievement> Achievements::AllAchievements()
{
    // The numbers in the descriptions are only text. Nothing here compares them with a stat, so
    // changing one doesn't change when it unlocks. The achieved flag is left at false.
    return {
        {ACH_WIN_1, "Adequate Scrumbler", "Win a game"},
        {ACH_WIN_UNIQUE, "Exceptional Scrumbler", "Win a game with every deck"},
        {ACH_MERGE_1, "Merge Mogul", "Merge 1000 Dogs"},
        {ACH_MERGE_2, "Mergeon", "Merge 10,000 Dogs"},
        {ACH_MERGE_KINGS, "Going Infinite", "Merge Two Kings"},
        {ACH_SWINDLE, "Exceptional Swindler", "Swindle $100 from a single Pet Shop"},
        {ACH_LEAN_DECK, "Lean Machine", "Have a deck under 7 cards"},
        {ACH_SHORTCUT_QUEEN, "Shortcut", "Have a Queen in your deck"},
        {ACH_WEIRD_ROCK, "Who the hell is that?", "Win a game with a rock in the yard"},
        {ACH_HAVE_FUN, "Luv 2 have fun",
         "Have the Bouncy Castle, Jupiter, Chase Tail and Roll Over tags equipped at the same time"},
        {ACH_PAT_1, "Of Course You Can", "Pat a Dog"},
        {ACH_PAT_2, "Dog Lover", "Pat Dogs 100 times"},
        {ACH_FRIENDLY_1, "The Friendliest", "Merge 100 Dogs with Friendly"},
        {ACH_DIG_1, "The Muddiest", "Draw 100 Cards with Dig"},
        {ACH_BARK_1, "The Loudest", "Bark on 1000 Dogs"},
        {ACH_SHOWDOG_1, "The High Achiever", "Make $100 from Show Dogs"},
        {ACH_EXTRAGOOD_1, "The Extra Goodest", "Earn 10,000 Bones from Extra Good Dogs"},
        {ACH_PACK_1, "The Teamworkiest", "Play 100 Dogs straight from your Deck with Pack"},
        {ACH_COOL_1, "The Sickest", "Have a deck full of only Cool dogs"},
    };
}

std::vector<Achievements::Stat> Achievements::AllStats()
{
    // Just the ids; each value starts at 0 and isn't read from the platform here.
    return {{STAT_WINS},          {STAT_WINS_UNIQUE},     {STAT_MERGES},
            {STAT_PATS},          {STAT_MERGES_FRIENDLY}, {STAT_BARKS},
            {STAT_SHOWDOG_MONEY}, {STAT_DIG_DRAWS},       {STAT_EXTRAGOOD_BONES},
            {STAT_PACK_DRAWS}};
}

void Achievements::Unlock(std::string_view id)
{
    if (auto* platform = PlatformOrNull())
        platform->UnlockAchievement(id);
}

void Achievements::Increment(std::string_view statId, int by)
{
    // Adds to the stat, while Set below hands over a whole new value.
    if (auto* platform = PlatformOrNull())
        platform->IncrementStat(statId, by, false);
}

void Achievements::Set(std::string_view statId, int value)
{
    if (auto* platform = PlatformOrNull())
        platform->SetStat(statId, value, false);
}

}  // namespace Scrumble
