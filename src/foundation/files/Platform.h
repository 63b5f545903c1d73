#pragma once

#include <functional>
#include <future>
#include <string>
#include <string_view>
#include <vector>

#include "engine/tasks/Task.h"
#include "foundation/files/LoadResult.h"

namespace Tamsel {

/// The folder that a path starts in.
enum class PathType {
    Persistent = 0,  ///< what the player keeps
    Temp = 1,
    Editor = 2  ///< none: the path as it is
};

/// What the game asks of the device it runs on.
namespace Platform {

enum class DeviceType { Desktop, Android, IPhone };

std::string PersistentRoot();
std::string StreamingRoot();  ///< the folder shipped with the game
std::string ConsoleLogPath();

class IPlatform {
public:
    virtual ~IPlatform() = default;

    virtual DeviceType Type() const = 0;
    virtual std::string PlatformName() const;
    virtual bool Initialise() { return true; }

    virtual bool SetStat(std::string_view statId, int value, bool store) = 0;
    virtual bool IncrementStat(std::string_view statId, int value, bool store) = 0;
    virtual bool UnlockAchievement(std::string_view achievementId) = 0;
    virtual bool OpenStorePage() = 0;
    virtual bool UploadData() = 0;
    virtual bool EnableTextFields() const = 0;

    // Storage. Whatever fails is logged and answers false.

    /// Says whether a text is whole, so that a damaged file is replaced by its backup.
    using Check = std::function<bool(const std::string& text)>;

    virtual bool Save(const std::string& path, const std::string& data, PathType type, bool createBackup) = 0;
    /// Whether the disk has what was saved last, once that is known.
    virtual engine::Task<bool> Saved() const = 0;
    virtual bool Delete(const std::string& path, PathType type, bool deleteBackup = true) = 0;
    virtual LoadResult Load(const std::string& path, PathType type, std::string& data, const Check& isWhole = {}) = 0;
    /// The full path. The folder that it starts in is made if need be.
    virtual std::string FilePath(const std::string& path, PathType type) const = 0;
    std::string FilePath(const std::string& directory, const std::string& filename, PathType type) const;
    /// Full paths of the files of a folder with `filter` somewhere in their names.
    virtual std::vector<std::string> GetAllFiles(const std::string& directory, const std::string& filter,
                                                 PathType type) const = 0;
    virtual bool PathExists(const std::string& path) const = 0;  ///< a full path
    /// Where the run is saved, without extension.
    virtual std::string AutosavePath() const;
};

/// Keeps files so that a crash at any moment leaves the old or the new text.
class IAtomicSavingPlatform : public IPlatform {
public:
    /// Off at first: the disk has a file when `Save` returns. On, it is written on another thread, after those before
    /// it, since a disk can take longer than a frame. Whoever asks for files waits for it.
    static void SaveInBackground(bool on);

    /// Deletes what a killed game left half-written.
    bool Initialise() override;
    bool Save(const std::string& path, const std::string& data, PathType type, bool createBackup) override;
    engine::Task<bool> Saved() const override;
    bool Delete(const std::string& path, PathType type, bool deleteBackup = true) override;
    LoadResult Load(const std::string& path, PathType type, std::string& data, const Check& isWhole = {}) override;
    using IPlatform::FilePath;
    std::string FilePath(const std::string& path, PathType type) const override;
    std::vector<std::string> GetAllFiles(const std::string& directory, const std::string& filter,
                                         PathType type) const override;
    bool PathExists(const std::string& path) const override;

protected:
    virtual std::string PersistentDataFolder() const { return "data"; }
    virtual std::string TempDataFolder() const { return "temp"; }

private:
    void FinishSaving() const;

    std::shared_future<bool> saving_;  ///< the last one
};

}  // namespace Platform
}  // namespace Tamsel
