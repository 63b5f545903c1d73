/*
 * Runs a match through several garden themes and counts the particle objects in the world, active
 * ones and all of them, to show that snow stays bounded in number and goes when the theme changes.
 */
#include <algorithm>

#include "engine/objects/World.h"
#include "game/TestMatch.h"
#include "game/screens/garden/EnvironmentData.h"
#include "game/screens/garden/EnvironmentIndexVariable.h"
#include "look/effects/Particle.h"

using namespace Scrumble;

namespace {

void Show(std::string_view name)
{
    auto& palette = EnvironmentIndexVariable::Palette();
    const auto theme = std::ranges::find(palette.environments, name, [](const auto& one) { return one->Name(); });
    palette.SetValue(int(theme - palette.environments.begin()));
}

int Count(bool includeInactive)
{
    return int(engine::World::Current().FindAll<Tamsel::Particle>(includeInactive).size());
}

}  // namespace

TEST(GardenLife, SnowFallsWithoutPilingUp)
{
    TestMatch match({.frame = 0.1});
    EXPECT_EQ(Count(true), 0);
    Show("Snow");
    match.Advance(60);
    const int objects = Count(true);
    EXPECT_GT(Count(false), 20);
    int most = 0;
    for (int i = 0; i < 24; ++i) {
        // 240 seconds pass in steps of ten, so a slow pile-up shows as well, not just the amount
        // after the first minute.
        match.Advance(10);
        most = std::max(most, Count(false));
    }
    EXPECT_LE(most, 49);
    EXPECT_LE(Count(true), objects + 2);

    for (const char* theme : {"Night", "Snow", "Sunny"}) {
        Show(theme);
        match.Advance(1);
    }
    EXPECT_EQ(Count(true), 0) << "goes with its garden";
    Show("Snow");
    match.Advance(2);
    match.Leave();
    match.Start();
}
