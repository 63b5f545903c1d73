/*
 * Checks that a name leads to one shared number, that listeners hear of its changes, and that a
 * reset clears both.
 */
#include <gtest/gtest.h>

#include "game/common/SharedVariables.h"

using namespace Scrumble;

TEST(SharedVariables, EverybodyGetsTheSameCellByItsName)
{
    SharedVariables::ResetStatics();
    Shared<int>& bones = SharedVariables::Int("test.bones");
    std::string shown;
    const engine::Subscription sign = SharedVariables::OnChange(
        "test.bones", [&] { EXPECT_TRUE(SharedVariables::TryGetText("test.bones", shown)); }, nullptr);
    SharedVariables::Int("test.bones") += 20;
    EXPECT_EQ(bones, 20);
    EXPECT_EQ(shown, "20");
    EXPECT_FALSE(SharedVariables::TryGetText("test.unknown", shown));

    SharedVariables::ResetStatics();
    // The reference taken before the reset still works: the cell is set to zero and not replaced.
    EXPECT_EQ(bones, 0);
    bones = 5;
    EXPECT_EQ(shown, "20") << "listeners of an earlier game are gone";
}
