/*
 * Builds both gardens, three postcards and the particle effects in one world, while one list
 * collects the assets that were asked for and not found and another the log lines above plain
 * information. Both lists have to be empty at the end.
 */
#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "game/effects/ParticleLooks.h"
#include "game/run/GameManager.h"
#include "game/screens/ScreenWorld.h"
#include "game/screens/garden/Garden.h"

using namespace Scrumble;

// A name that is written wrongly shows nothing and costs an evening.
TEST(ScreenTemplates, FindEverythingTheyAskFor)
{
    ScreenWorld screen;
    screen.LoadContent();
    std::vector<std::string> misses, complaints;
    engine::Assets::RecordMisses(&misses);
    const int hook = engine::Log::AddHook([&](const engine::LogLine& line) {
        if (line.kind != engine::LogKind::Info)
            complaints.push_back(line.text);
    });

    AddMenuGarden(screen.runtime.world.ActiveScene());
    AddYardGarden(screen.runtime.world.ActiveScene());
    for (const char* address :
         {"uimenu/mob", "uipanel/postcard_win", "uipanel/postcard_lose", "uipanel/postcard_endless"})
        screen.Show(address);
    for (const char* id : {"points10", "points100", "points1000", "points10000", "coin", "merge", "discard", "shuffle",
                           "barky", "pack", "confetti"}) {
        Template* effect = ParticleTemplate(id);
        ASSERT_TRUE(effect) << id;
        screen.runtime.world.Prototype(*effect);
    }
    // A moment of running also catches what is asked for only after the objects have been made.
    screen.runtime.Advance(0.2);

    // The hook and the recorder refer to local lists, so both are taken off before the test ends.
    engine::Log::RemoveHook(hook);
    engine::Assets::RecordMisses(nullptr);
    EXPECT_EQ(misses, std::vector<std::string>());
    EXPECT_EQ(complaints, std::vector<std::string>());
}
