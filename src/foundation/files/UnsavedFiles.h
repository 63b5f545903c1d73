#pragma once

#include <optional>
#include <string>

namespace Tamsel {

/// Saves texts, and keeps those that the disk doesn't take, as when it is full. They are tried again after the next one
/// that it takes, and at the end of the game. Of each file only the newest text waits. For any thread.
class UnsavedFiles {
public:
    static bool Save(const std::string& path, const std::string& text, bool createBackup);
    /// What waits is tried once more.
    static void SaveWaiting();

    /// What the file would hold by now, if the disk hasn't taken it.
    static std::optional<std::string> Find(const std::string& path);
    static void Forget(const std::string& path);
    static void ForgetAll();
};

}  // namespace Tamsel
