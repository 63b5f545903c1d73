/*
 * Plays short series of presses against StrayPresses and checks which of them Take calls stray.
 * Every case starts a fresh Runtime that doesn't draw, makes one press that counts at 0 seconds,
 * names the Habit to expect at 0.1, and then runs frames up to the time of each further press. The
 * order matters, since a press is judged by what came before it.
 */
#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/interface/StrayPresses.h"

using namespace engine;

// The player has pressed at 0 seconds, and something else comes after 0.1.
TEST(StrayPresses, EachHabitHasItsTimeAndPlace)
{
    // kBeside is 30 away, outside the reach of 10 but near enough for a finger; kThere is 200
    // away, too far for either.
    constexpr Vector2 kHere{100, 100}, kBeside{130, 100}, kThere{300, 100};
    constexpr StrayPresses::Habit kDoubleClick{.rhythm = 0.3, .reach = 10}, kSurprise{.reaction = 0.8},
        kRhythm{.rhythm = 1.2, .reaction = 0.8, .longest = 3};
    struct Press {
        double at;
        std::optional<Vector2> place;
        bool isStray;
        bool isFinger = false;
    };
    const struct {
        const char* what;
        StrayPresses::Habit habit;
        bool looksAround;
        std::vector<Press> presses;
    } cases[] = {
        {"the second press of a double click", kDoubleClick, false, {{0.2, kHere, true}}},
        {"a press that comes later", kDoubleClick, false, {{0.4, kHere, false}}},
        {"a press elsewhere", kDoubleClick, false, {{0.2, kThere, false}}},
        {"a press beside it", kDoubleClick, false, {{0.2, kBeside, false}}},
        {"the second tap of a finger", kDoubleClick, false, {{0.2, kBeside, true, true}}},
        {"a finger elsewhere", kDoubleClick, false, {{0.2, kThere, false, true}}},
        {"a key, and then a finger", kDoubleClick, false, {{0.2, {}, true}, {0.3, kHere, false}}},
        {"whoever is surprised", kSurprise, false, {{0.7, kThere, true}, {1, kThere, false}}},
        {"whoever goes on as before", kRhythm, false, {{1, {}, true}, {2, kHere, true}, {3.3, kHere, false}}},
        {"whoever still wants it",
         kRhythm,
         false,
         {{1, {}, true}, {2, {}, true}, {3, {}, true}, {4, {}, true}, {5, {}, false}}},
        {"whoever looks around", kRhythm, true, {{0.7, kHere, true}, {1, kHere, false}}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        Runtime runtime{{.draws = false}};
        const double begin = Time::Real();
        const auto waitUntil = [&](double seconds) {
            // A millisecond of slack, so that a clock which has rounded a hair low doesn't cost
            // another frame.
            while (Time::Real() < begin + seconds - 0.001)
                runtime.Frame(0.02);
        };
        StrayPresses presses;
        EXPECT_FALSE(presses.Take(kHere));
        waitUntil(0.1);
        presses.Expect(c.habit);
        // Ends the rhythm but not the reaction: 0.7 is still within 0.1 + 0.8, while 1 passes
        // although a rhythm of 1.2 would cover it.
        if (c.looksAround)
            presses.Forgive();
        for (const Press& press : c.presses) {
            waitUntil(press.at);
            EXPECT_EQ(presses.Take(press.place, press.isFinger), press.isStray) << press.at;
        }
    }
}
