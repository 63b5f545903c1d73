#pragma once

#include <string>

#include "engine/tasks/Task.h"

namespace Scrumble {

class GameManager;

/// The file that a run is saved in, so that it can be continued.
class GameSnapshot {
public:
    static engine::Task<void> Autosave(GameManager& manager);
    static void DeleteAutosave(GameManager& manager);
    static std::string AutosaveFilePath();
    /// The run to go on with. One that can't be read just now counts, too.
    static bool TryFindLatestAutosave(std::string& name);
    /// Other saves, by a part of their names: the one called so exactly, or else the first.
    static bool TryFindLatestSave(const std::string& input, std::string& name);
    /// In the folder "saves".
    static bool TryFindSave(const std::string& input, std::string& name);
    static void Save(GameManager& manager, const std::string& name);
};

}  // namespace Scrumble
