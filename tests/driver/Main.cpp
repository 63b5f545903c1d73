/*
 * Runs one script through the driver, read from the file named by the first argument or else from
 * standard input. The game keeps its persistent files in a fresh temporary folder, and the exit
 * code is 0 for a good run and 1 otherwise.
 */
#include <cstdlib>
#include <fstream>
#include <iostream>

#include "Driver.h"
#include "engine/base/Files.h"
#include "engine/base/System.h"

int main(int argc, char** argv)
{
    // SDL reads these when it starts video and sound, so they come first. The 1 overrides values
    // already in the environment.
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    engine::System::SetArguments(argc, argv);
    engine::System::SetLanguage("en");
    // Every script starts as a new player.
    std::string folder = "/tmp/scrumble-driver-XXXXXX";
    // mkdtemp writes the real name over the X's in place, so folder is valid from here on.
    if (!mkdtemp(folder.data())) {
        std::cerr << "No room for a folder in /tmp\n";
        return 1;
    }
    engine::Files::SetPersistentFolder(folder);

    const auto tidyUp = [&folder] { std::system(("rm -rf '" + folder + "'").c_str()); };
    bool good = false;
    {
        Driver driver(std::cout);
        if (argc > 1) {
            std::ifstream script(argv[1]);
            if (!script)
                std::cerr << "Can't read " << argv[1] << "\n";
            else
                good = driver.Run(script);
        } else {
            good = driver.Run(std::cin);
        }
        // _Exit runs no destructors and flushes nothing, so both are done by hand first.
        if (driver.IsKilled()) {
            std::cout.flush();
            tidyUp();
            std::_Exit(good ? 0 : 1);
        }
    }
    tidyUp();
    return good ? 0 : 1;
}
