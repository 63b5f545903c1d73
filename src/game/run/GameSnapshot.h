#pragma once

#include <string>

namespace Scrumble {

class GameManager;

/// The file that a run is saved in, so that it can be continued.
class GameSnapshot {
public:
    static void Autosave(GameManager& manager);
    static void DeleteAutosave(GameManager& manager);
    static std::string AutosaveFilePath();
    static bool TryFindLatestAutosave(std::string& name);
};

}  // namespace Scrumble
