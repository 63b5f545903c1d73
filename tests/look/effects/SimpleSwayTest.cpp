/*
 * Lets two children swing for 20 seconds and checks that they reach the full sway but do not move
 * in step.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "engine/app/Runtime.h"
#include "engine/objects/SceneObject.h"
#include "look/effects/SimpleSway.h"

using namespace engine;

TEST(SimpleSway, SwingsEachChildAtItsOwnTime)
{
    Runtime runtime({.draws = false});
    SceneObject& trees = runtime.world.Create("Trees");
    SceneObject& first = trees.AddChild("first");
    SceneObject& second = trees.AddChild("second");
    trees.Add<Tamsel::SimpleSway>().swayAmount = 3;
    float widest = 0, apart = 0;
    for (int frame = 0; frame < 1200; ++frame) {
        runtime.Frame(1.0 / 60);
        // Brings angles into -180 to 180, so that 357 counts as 3 to the other side.
        const float a = std::remainder(first.Angle(), 360.0f), b = std::remainder(second.Angle(), 360.0f);
        widest = std::max(widest, std::abs(a));
        apart = std::max(apart, std::abs(a - b));
    }
    EXPECT_NEAR(widest, 3, 0.01f);
    EXPECT_GT(apart, 0.01f);
}
