/*
 * Checks variables that keep a position in a list within a shared cell. Setting a value limits it
 * to the list, while stepping wraps around at the ends. The collar variable also tells the chosen
 * collar about it.
 */
#include <gtest/gtest.h>

#include "engine/draw/Sprite.h"
#include "game/catalogue/CollarData.h"
#include "game/catalogue/IndexVariable.h"

using namespace Scrumble;

TEST(IndexVariable, StaysInItsList)
{
    Shared<int> cell;
    StringIndexVariable language(cell);
    // An empty list has no valid position, so even 0 becomes -1 and the lookup fails.
    language.SetValue(0);
    EXPECT_EQ(language.Value(), -1);
    std::string text;
    EXPECT_FALSE(language.TryGetTargetItem("title", text));

    language.values = {"English", "Deutsch", "Italiano"};
    struct Case {
        int set, expected;
    };
    // Positions beyond either end stop at the nearest item: 5 becomes 2, and -4 becomes 0.
    for (const Case& c : {Case{5, 2}, {-4, 0}, {1, 1}}) {
        language.SetValue(c.set);
        EXPECT_EQ(cell.Get(), c.expected);
    }
    language.SetValue(2);
    // From 2, the last of three, one step forward leads to 0 and one step back leads to 2 again.
    language.IncrementWrapped(1);
    EXPECT_TRUE(language.TryGetTargetItem("title", text));
    EXPECT_EQ(text, "English");
    language.IncrementWrapped(-1);
    EXPECT_EQ(language.Value(), 2);
    EXPECT_EQ(ResolutionIndexVariable::ResolutionToString({1920, 1080, 60}), "1920\nx\n1080");
}

TEST(IndexVariable, ARandomCollarChoosesWhenItIsChosen)
{
    // Counts how often it is made the target and has a picture, so the random collar has something
    // to show.
    struct Red final : CollarData {
        Red() { collar_ = std::make_shared<Sprite>(); }
        void SetAsTarget() override { ++chosen; }
        int chosen = 0;
    };
    const auto red = std::make_shared<Red>();
    const auto random = std::make_shared<RandomCollarData>();
    EXPECT_FALSE(random->Collar());
    random->collars = {red};
    EXPECT_EQ(random->Collar(), red->Collar());

    Shared<int> cell;
    CollarIndexVariable collars(cell);
    collars.collars = {random, red};
    collars.SetValue(7);  // beyond the end: the last one
    EXPECT_EQ(red->chosen, 1);
    EXPECT_EQ(collars.Target(), red);
    SpritePtr picture;
    EXPECT_TRUE(collars.TryGetTargetItem("collar", picture));
}
