#include <gtest/gtest.h>

#include <cstdlib>

// The graphics driver unloads its library before the leak check runs, which would then report its memory as lost.
extern "C" int dlclose(void*)
{
    return 0;
}

int main(int argc, char** argv)
{
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    testing::InitGoogleTest(&argc, argv);
    return RUN_ALL_TESTS();
}
