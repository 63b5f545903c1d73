/*
 * Writes texts through AtomicFile and keeps those that fail in a map, until a later attempt
 * succeeds or they are forgotten. One mutex covers both the map and the writing, so Find() can
 * block for as long as another thread writes.
 */
#include "foundation/files/UnsavedFiles.h"

#include <map>
#include <mutex>
#include <utility>

#include "engine/base/Log.h"
#include "foundation/files/AtomicFile.h"

namespace Tamsel {

namespace {

struct Text {
    std::string text;
    bool createBackup;
};

std::mutex mutex;                     // also held while a file is written, or an older text could come last
std::map<std::string, Text> waiting;  // by full path

bool Write(const std::pair<const std::string, Text>& file)
{
    const auto& [path, content] = file;
    try {
        return AtomicFile::SaveAtomic(path, content.text, content.createBackup);
    } catch (const std::exception& error) {
        engine::Log::Error("Failed to save data to: " + path);
        engine::Log::Error(std::string("Error ") + error.what());
        return false;
    }
}

}  // namespace

bool UnsavedFiles::Save(const std::string& path, const std::string& text, bool createBackup)
{
    const std::scoped_lock lock(mutex);
    // Entered before it is written, so a failure needs no further step. Assigning drops an older
    // text for the same path, which must not be written over this one later.
    const auto newest = waiting.insert_or_assign(path, Text{text, createBackup}).first;
    if (!Write(*newest))
        return false;
    waiting.erase(newest);
    // Write() is true for a text that reached the disk, so just those leave the map and the others
    // wait on.
    std::erase_if(waiting, Write);
    return true;
}

void UnsavedFiles::SaveWaiting()
{
    const std::scoped_lock lock(mutex);
    std::erase_if(waiting, Write);
}

std::optional<std::string> UnsavedFiles::Find(const std::string& path)
{
    const std::scoped_lock lock(mutex);
    const auto found = waiting.find(path);
    return found == waiting.end() ? std::nullopt : std::optional(found->second.text);
}

void UnsavedFiles::Forget(const std::string& path)
{
    const std::scoped_lock lock(mutex);
    waiting.erase(path);
}

void UnsavedFiles::ForgetAll()
{
    const std::scoped_lock lock(mutex);
    waiting.clear();
}

}  // namespace Tamsel
