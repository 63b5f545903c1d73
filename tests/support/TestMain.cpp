#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <string>

#include "engine/assets/Assets.h"

// The graphics driver unloads its library before the leak check runs, which would then report its memory as lost.
extern "C" int dlclose(void*)
{
    return 0;
}

int main(int argc, char** argv)
{
    // Whatever a test saves without a folder of its own must not reach the player's saved game.
    std::string saved = std::filesystem::temp_directory_path() / "scrumble-tests-XXXXXX";
    if (!mkdtemp(saved.data()))
        return 1;
    setenv("XDG_DATA_HOME", saved.c_str(), 1);
    setenv("TMPDIR", saved.c_str(), 1);  // nor the files of the same test in another checkout
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    engine::Assets::KeepRead();
    testing::InitGoogleTest(&argc, argv);
    const int result = RUN_ALL_TESTS();
    std::error_code ignored;
    std::filesystem::remove_all(saved, ignored);
    return result;
}
