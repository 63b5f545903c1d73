/*
 * Turns a path and its type into a full path, and stores files there through UnsavedFiles and
 * AtomicFile. Each save becomes a future that first waits for the one before it, so `saving_`, the
 * last one, stands for the whole chain. Loading, deleting, listing and looking for files wait for
 * it first and so see what was saved before. `saving_` has no lock, so the methods that use it
 * belong on one thread.
 */
#include "foundation/files/Platform.h"

#include <chrono>
#include <utility>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "foundation/files/AtomicFile.h"
#include "foundation/files/UnsavedFiles.h"

namespace Tamsel::Platform {

using engine::Files;
using engine::Log;

static bool savesInBackground = false;

std::string PersistentRoot()
{
    return Files::PersistentFolder();
}

std::string StreamingRoot()
{
    return Files::ShippedFolder();
}

std::string ConsoleLogPath()
{
    return Log::FilePath();
}

std::string IPlatform::PlatformName() const
{
    switch (Type()) {
        case DeviceType::Android:
            return "Android";
        case DeviceType::IPhone:
            return "IPhone";
        case DeviceType::Desktop:
            break;
    }
    return "Desktop";
}

std::string IPlatform::FilePath(const std::string& directory, const std::string& filename, PathType type) const
{
    return Files::Join(FilePath(directory, type), filename);
}

std::string IPlatform::AutosavePath() const
{
    return FilePath("autosave", PathType::Persistent);
}

void IAtomicSavingPlatform::SaveInBackground(bool on)
{
    savesInBackground = on;
}

void IAtomicSavingPlatform::FinishSaving() const
{
    if (saving_.valid())
        saving_.wait();
}

engine::Task<bool> IAtomicSavingPlatform::Saved() const
{
    const std::shared_future<bool> saving = saving_;  // not those that follow
    // Polling would never see a deferred future become ready, but Save() has already run such a
    // one through get() before returning.
    while (saving.valid() && saving.wait_for(std::chrono::seconds(0)) != std::future_status::ready)
        co_await engine::NextFrame();
    // This tells of the last save alone: an earlier text may still wait in UnsavedFiles. It is
    // true when nothing was ever saved.
    co_return !saving.valid() || saving.get();
}

bool IAtomicSavingPlatform::Initialise()
{
    // A save still under way has a temporary file of its own, which must not be deleted with the
    // leftovers.
    FinishSaving();
    for (const PathType type : {PathType::Persistent, PathType::Temp})
        Files::DeleteTemporary(FilePath("", type));
    return true;
}

std::string IAtomicSavingPlatform::FilePath(const std::string& path, PathType type) const
{
    if (type == PathType::Editor)
        return path;
    // Both lie where the player may write: the folder that came with the game is read-only on a phone.
    const std::string root =
        Files::Join(PersistentRoot(), type == PathType::Temp ? TempDataFolder() : PersistentDataFolder());
    try {
        Files::MakeFolder(root);
    } catch (const std::exception& error) {
        Log::Error("Failed to create folder: " + root + " Error: " + error.what());
    }
    return Files::Join(root, path);
}

bool IAtomicSavingPlatform::Save(const std::string& path, const std::string& data, PathType type, bool createBackup)
{
    if (path.empty())
        return false;
    const std::string fullPath = FilePath(path, type);
    // Holds copies, as it may run after Save() has returned. With saves A, B and C, C waits for B
    // and B for A, so an older text can't be written last.
    auto write = [=, before = std::move(saving_)]() mutable {
        if (before.valid())
            before.wait();
        before = {};  // or it would be kept, and all those before it
        return UnsavedFiles::Save(fullPath, data, createBackup);
    };
    // A deferred call runs inside get() below, on this thread, and still waits for a background
    // save begun earlier. In the background the answer is true before anything is written; Saved()
    // tells the outcome.
    saving_ = std::async(savesInBackground ? std::launch::async : std::launch::deferred, std::move(write)).share();
    return savesInBackground || saving_.get();
}

LoadResult IAtomicSavingPlatform::Load(const std::string& path, PathType type, std::string& data, const Check& isWhole)
{
    const std::string fullPath = FilePath(path, type);
    FinishSaving();
    // Asked only after the chain has ended, since a save that fails leaves its text there while it
    // runs. If the check refuses that text, the disk is read.
    if (const auto newer = UnsavedFiles::Find(fullPath); newer && (!isWhole || isWhole(*newer))) {
        data = *newer;
        return LoadResult::Loaded;
    }
    try {
        const LoadResult result = AtomicFile::TryLoadJsonWithRecovery(fullPath, data, isWhole);
        data = AtomicFile::StripLeadingBOMAndZeroWidth(data);
        return result;
    } catch (const std::exception& error) {
        // Whatever this was, it says nothing against the file.
        Log::Error("Failed to load data from: " + fullPath + " Error: " + error.what());
        data.clear();
        return LoadResult::Unreadable;
    }
}

bool IAtomicSavingPlatform::Delete(const std::string& path, PathType type, bool deleteBackup)
{
    const std::string fullPath = FilePath(path, type);
    FinishSaving();
    // A text that still waits would otherwise be written after some later save and bring the file
    // back.
    UnsavedFiles::Forget(fullPath);
    try {
        // The backup first: left alone, it would bring the file back at the next load.
        if (deleteBackup)
            Files::Delete(fullPath + ".bak");
        Files::Delete(fullPath);
        return true;
    } catch (const std::exception& error) {
        Log::Error("Failed to delete file: " + fullPath + " Error: " + error.what());
        return false;
    }
}

bool IAtomicSavingPlatform::PathExists(const std::string& path) const
{
    FinishSaving();
    return UnsavedFiles::Find(path) || Files::Exists(path);
}

std::vector<std::string> IAtomicSavingPlatform::GetAllFiles(const std::string& directory, const std::string& filter,
                                                            PathType type) const
{
    // Only what is on the disk is listed: a new file whose text still waits in UnsavedFiles is
    // not.
    const std::string folder = FilePath(directory, type);
    FinishSaving();
    try {
        return Files::List(folder, "*" + filter + "*");
    } catch (const std::exception& error) {
        Log::Error("Failed to list files of: " + folder + " Error: " + error.what());
        return {};
    }
}

}  // namespace Tamsel::Platform
