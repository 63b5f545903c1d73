/*
 * Declares the achievement and stat ids together with the static calls that report them. Callers
 * pass one of the constants to Unlock, Increment or Set; the two lists describe the same ids for
 * whoever needs them all.
 */
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Scrumble {

/// What the game tells the platform of the player's deeds, by fixed ids.
class Achievements {
public:
    // Owns its strings, so an entry doesn't depend on the constants it was built from.
    struct Achievement {
        std::string id, title, description;
        bool achieved = false;
    };
    struct Stat {
        std::string id;
        int value = 0;
    };
    // Both lists are built afresh and returned by value: changing an entry alters the caller's
    // copy and reports nothing.
    static std::vector<Achievement> AllAchievements();
    static std::vector<Stat> AllStats();

    // Without a platform these do nothing.
    static void Unlock(std::string_view id);
    // For running totals; leaving out the amount counts one.
    static void Increment(std::string_view statId, int by = 1);
    // For totals the caller works out in full, so repeating a call doesn't count twice.
    static void Set(std::string_view statId, int value);

    // A new id also needs its entry in AllAchievements, or it is missing from that list.
    static constexpr char ACH_WIN_1[] = "ACH_WIN_1";
    // The text differs from the constant's name, so use the constant and don't spell the id from
    // its name.
    static constexpr char ACH_WIN_UNIQUE[] = "ACH_WIN_2";
    static constexpr char ACH_MERGE_1[] = "ACH_MERGE_1";
    static constexpr char ACH_MERGE_2[] = "ACH_MERGE_2";
    static constexpr char ACH_MERGE_KINGS[] = "ACH_MERGE_KINGS";
    static constexpr char ACH_SWINDLE[] = "ACH_SWINDLE";
    static constexpr char ACH_LEAN_DECK[] = "ACH_LEAN_DECK";
    static constexpr char ACH_SHORTCUT_QUEEN[] = "ACH_SHORTCUT_QUEEN";
    static constexpr char ACH_WEIRD_ROCK[] = "ACH_WEIRD_ROCK";
    static constexpr char ACH_HAVE_FUN[] = "ACH_HAVE_FUN";
    static constexpr char ACH_PAT_1[] = "ACH_PAT_1";
    static constexpr char ACH_PAT_2[] = "ACH_PAT_2";
    static constexpr char ACH_FRIENDLY_1[] = "ACH_FRIENDLY_1";
    static constexpr char ACH_DIG_1[] = "ACH_DIG_1";
    static constexpr char ACH_BARK_1[] = "ACH_BARK_1";
    static constexpr char ACH_SHOWDOG_1[] = "ACH_SHOWDOG_1";
    static constexpr char ACH_EXTRAGOOD_1[] = "ACH_EXTRAGOOD_1";
    static constexpr char ACH_PACK_1[] = "ACH_PACK_1";
    static constexpr char ACH_COOL_1[] = "ACH_COOL_1";

    // Likewise, a new stat has to be added to AllStats.
    static constexpr char STAT_WINS[] = "STAT_WINS";
    static constexpr char STAT_WINS_UNIQUE[] = "STAT_WINS_UNIQUE";
    static constexpr char STAT_MERGES[] = "STAT_MERGES";
    static constexpr char STAT_PATS[] = "STAT_PATS";
    static constexpr char STAT_MERGES_FRIENDLY[] = "STAT_MERGES_FRIENDLY";
    static constexpr char STAT_BARKS[] = "STAT_BARKS";
    static constexpr char STAT_SHOWDOG_MONEY[] = "STAT_SHOWDOG_MONEY";
    static constexpr char STAT_DIG_DRAWS[] = "STAT_DIG_DRAWS";
    static constexpr char STAT_EXTRAGOOD_BONES[] = "STAT_EXTRAGOOD_BONES";
    static constexpr char STAT_PACK_DRAWS[] = "STAT_PACK_DRAWS";
};

}  // namespace Scrumble
