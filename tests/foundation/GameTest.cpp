/*
 * Runs a table of command lines through the game's argument store and checks, one key at a time,
 * that asking for presence and asking for the value agree.
 */
#include <gtest/gtest.h>

#include "foundation/Game.h"

namespace {

using Tamsel::Game;

TEST(CommandLine, ReadsKeysAndValues)
{
    struct Case {
        std::vector<std::string> arguments;
        const char* key;
        const char* value;  // null: the key isn't there
    };
    const Case cases[] = {
        {{"-fps", "30"}, "fps", "120"},
        {{}, "fps", "120"},
        {{"-a", "-b"}, "a", "true"},
        {{"-a", "-b"}, "--b", "true"},
        {{"-name", "value", "extra"}, "name", "value"},
        {{"-name", "value", "extra"}, "extra", "true"},
        {{"-name", "value", "extra"}, "value", nullptr},
        {{"--full-screen"}, "full-screen", "true"},
        {{"-offset", "-5"}, "offset", "true"},
        {{"-offset", "-5"}, "5", "true"},
        {{"-", "value"}, "", "value"},
        {{"-deck", "one", "-deck", "two"}, "deck", "two"},
        {{"-reset"}, "RESET", nullptr},
    };
    // The arguments are shared by the whole program, so each case sets its own list and the end of
    // the test sets an empty one for whatever runs next.
    for (const Case& c : cases) {
        SCOPED_TRACE(c.key);
        Game::SetCommandLine(c.arguments);
        // New for each case: a key that isn't found must leave it empty.
        std::string value;
        EXPECT_EQ(Game::HasCommandLineArg(c.key), c.value != nullptr);
        EXPECT_EQ(Game::TryGetCommandLineArg(c.key, value), c.value != nullptr);
        EXPECT_EQ(value, c.value ? c.value : "");
    }
    Game::SetCommandLine({});
}

}  // namespace
