/*
 * Feeds a world with regular, odd and absurd frame lengths and checks that game time advances in
 * even steps. `Watcher` looks at the clock from within its step and frame callbacks and counts
 * them; the tests compare those counts with the clock afterwards.
 */
#include <gtest/gtest.h>

#include <limits>

#include "engine/base/Time.h"
#include "engine/objects/World.h"

using namespace engine;

namespace {

/// Looks at the clock whenever it can.
class Watcher final : public Component {
public:
    int steps = 0;
    int ticks = 0;
    double last = 0;

private:
    // Steps and frames share `last`, so going back between the two would be noticed as well.
    void Look()
    {
        EXPECT_GE(Time::Now(), last);
        last = Time::Now();
    }
    void OnStep(float seconds) override
    {
        ++steps;
        Look();
        EXPECT_TRUE(Time::InStep());
        EXPECT_FLOAT_EQ(Time::Delta(), 0.02f);
        EXPECT_NEAR(Time::Now(), steps * 0.02, 1e-9);
    }
    void OnFrame(float seconds) override
    {
        Look();
        EXPECT_FALSE(Time::InStep());
        EXPECT_EQ(seconds, Time::Delta());
        ticks += Time::Tick(0.25);
    }
};

}  // namespace

TEST(Time, NeverRunsBackwardsHoweverLongTheFrames)
{
    World world;
    Watcher& watcher = world.Create("watcher").Add<Watcher>();
    // A frame of 3 seconds would need 150 steps of 0.02, but at most five may run, and the rest of
    // the time is dropped.
    const double lengths[] = {1.0 / 60,  0,    0.001, 3,     0.02,
                              1.0 / 144, 0.1,  1e-9,  -1,    1e9,
                              0,         0.05, 0.033, 0.019, std::numeric_limits<double>::quiet_NaN()};
    for (int round = 0; round < 200; ++round) {
        for (const double length : lengths) {
            const int before = watcher.steps;
            world.Frame(length);
            EXPECT_LE(watcher.steps, before + 5);
        }
    }
    EXPECT_NEAR(watcher.steps * 0.02, Time::Now(), 0.02);
    // Real time isn't cut short: the frame of 1e9 seconds counts in full in all 200 rounds.
    EXPECT_GE(Time::Real(), 200 * 1e9);
}

TEST(Time, PauseAndSlowMotionDoNotMeddleWithEachOther)
{
    World world;
    Watcher& watcher = world.Create("watcher").Add<Watcher>();
    Time::SetScale(0.5f);
    // 100 frames of 0.02 at half speed make one second, which is 50 steps.
    for (int i = 0; i < 100; ++i)
        world.Frame(0.02);
    EXPECT_NEAR(Time::Now(), 1, 1e-6);
    EXPECT_EQ(watcher.steps, 50);
    EXPECT_EQ(watcher.ticks, 4);  // one for each quarter of a second
    Time::SetPaused(true);
    Time::SetScale(1);  // a hit-stop that ends under the open settings
    for (int i = 0; i < 10; ++i)
        world.Frame(0.02);
    EXPECT_EQ(watcher.steps, 50);
    EXPECT_FLOAT_EQ(Time::UnscaledDelta(), 0.02f);
    // 110 frames of 0.02, whether slowed or paused.
    EXPECT_NEAR(Time::Real(), 2.2, 1e-6);
}
