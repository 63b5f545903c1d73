/*
 * Runs debug commands by name in a started match and looks for their effects on the player, the
 * yard and the unlocks. The commands build on each other, so their order matters.
 */
#include <gtest/gtest.h>

#include "game/TestMatch.h"
#include "game/cards/Card.h"
#include "game/cards/TagHand.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Selection.h"
#include "game/debug/DebugMenu.h"
#include "game/run/GoalManager.h"
#include "game/yard/YardEntity.h"

using namespace Scrumble;

TEST(DebugMenu, CommandsDoWhatTheySay)
{
    TestMatch match;
    match.Advance(1);
    const Player& player = match.player();

    DebugMenu::Run("AddTag", "Bargain Hunter");
    EXPECT_EQ(player.TagCards().size(), 1u);
    DebugMenu::Run("AddCard", "Queen");
    const CardDataPtr queen = player.Hand().back()->Data();
    EXPECT_EQ(queen->BaseDogPrefab(), "Dog-xQ");
    EXPECT_TRUE(queen->Behaviours().empty());
    const int money = player.Money();
    DebugMenu::Run("AddMoney", "7");
    EXPECT_EQ(player.Money(), money + 7);
    DebugMenu::Run("GimmeSomeDogs", "");
    EXPECT_EQ(YardEntity::Dogs().size(), 12u);

    // Everything is locked first, so the decks found open are owed to the next command. That one
    // must leave traits locked, which the glossary command then opens.
    DebugMenu::Run("LockAll", "");
    DebugMenu::Run("UnlockAllDecks", "");
    EXPECT_EQ(Decks::Unlocked().size(), Decks::All().size());
    EXPECT_FALSE(match.manager().settings->HasUnlock("trait.barky"));
    DebugMenu::Run("UnlockAllGlossary", "");
    EXPECT_TRUE(match.manager().settings->HasUnlock("trait.barky"));
    // An unknown command throws instead of being ignored.
    EXPECT_THROW(DebugMenu::Run("MakeTea", ""), std::runtime_error);
}
