/*
 * Pins the draws that follow a fixed seed, so any change to the generator's arithmetic shows up as
 * different numbers. The other tests cover the edges: the state before a step, half-open ranges,
 * and zero as a seed or as a stored state.
 */
#include <gtest/gtest.h>

#include <set>
#include <vector>

#include "game/run/RunRandom.h"

using Scrumble::RunRandom;

TEST(RunRandom, TheSameSeedPlaysOutTheSameWay)
{
    RunRandom random;
    random.Seed(12345);
    EXPECT_EQ(random.state, 3336926330u);
    std::vector<int> draws;
    for (int i = 0; i < 6; ++i)
        draws.push_back(random.Int(0, 100));
    EXPECT_EQ(draws, (std::vector{77, 39, 65, 45, 16, 76}));
}

TEST(RunRandom, ADrawComesFromTheStateBeforeTheStep)
{
    RunRandom random{1};
    EXPECT_EQ(random.Value(), 0);
    EXPECT_NE(random.state, 1u);
}

TEST(RunRandom, RangesHoldTheirLowerEndAndNeverTheUpperOne)
{
    RunRandom random;
    std::set<int> seen;
    for (int i = 0; i < 1000; ++i) {
        seen.insert(random.Int(-2, 3));
        const float value = random.Float(-0.5f, 0.25f);
        EXPECT_GE(value, -0.5f);
        EXPECT_LT(value, 0.25f);
    }
    // A thousand draws over five numbers make a gap practically impossible, so the exact set shows
    // both that -2 can come up and that 3 can't.
    EXPECT_EQ(seen, (std::set{-2, -1, 0, 1, 2}));

    const std::uint32_t before = random.state;
    EXPECT_EQ(random.Int(5, 5), 5);
    EXPECT_NE(random.state, before) << "a draw is a draw, also from one number";
}

TEST(RunRandom, ASeedOfZeroStillVaries)
{
    RunRandom seeded, stored{0};
    seeded.Seed(0);
    std::set<int> a, b;
    for (int i = 0; i < 20; ++i) {
        a.insert(seeded.Int(0, 1000000));
        b.insert(stored.Int(0, 1000000));
    }
    EXPECT_GT(a.size(), 15u);
    EXPECT_GT(b.size(), 15u);
}
