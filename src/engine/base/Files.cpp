/*
 * Reads, writes, moves and lists files on a POSIX system, in two layers. The lower one is a
 * replaceable object that wraps single system calls and turns errno into a negative result. The
 * upper one fetches that object under a lock, strings its calls together and throws a FileError
 * where a failure matters to the caller. New content is written to a fresh file, synced and closed
 * before a rename puts it in the place of an old one, so the order of these steps must stay.
 */
#include "engine/base/Files.h"

#include <SDL.h>
#include <dirent.h>
#include <fcntl.h>
#include <fmt/format.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <mutex>
#include <random>
#include <system_error>
#include <utility>

namespace engine {
namespace {

/// Repeats a call that a signal interrupted.
template <typename Call>
auto Try(Call call) -> decltype(call())
{
    // Any result of 0 or more ends the loop, and so does any errno but EINTR, which comes back
    // negated: a missing file gives -ENOENT.
    for (;;) {
        const auto result = call();
        if (result >= 0)
            return result;
        if (errno != EINTR)
            return -errno;
    }
}

// The mutex guards both the pointer and the folder name, so neither is touched without it.
struct State {
    std::mutex mutex;
    std::shared_ptr<FileSystem> system = std::make_shared<FileSystem>();
    std::string persistentFolder;
};

State& Get()
{
    static State* state = new State;  // never freed: sounds are read on another thread until the very end
    return *state;
}

// Hands out a shared copy, so the lock is held only for a moment, and a system that UseSystem
// replaces meanwhile lives on until its last caller is done.
std::shared_ptr<FileSystem> Use()
{
    std::scoped_lock lock(Get().mutex);
    return Get().system;
}

[[noreturn]] void Fail(const char* what, const std::string& path, long error)
{
    // Results carry errno negated; turning the sign back lets FileError::code be compared with
    // ENOENT and the like.
    const int code = static_cast<int>(-error);
    throw FileError(fmt::format("Can't {} {}: {}", what, path, std::generic_category().message(code)), code);
}

void Check(long result, const char* what, const std::string& path)
{
    if (result < 0)
        Fail(what, path, result);
}

std::string FolderOf(const std::string& path)
{
    // "a/b.txt" gives "a", "/b.txt" gives "/" and "b.txt" gives ".", so the answer can always be
    // opened as a folder name and is never empty.
    const std::size_t slash = path.rfind('/');
    return slash == std::string::npos ? "." : slash == 0 ? "/" : path.substr(0, slash);
}

bool Matches(std::string_view name, std::string_view pattern)
{
    // `star` is the place of the last star met and `from` the place in the name where its share
    // ends. On a mismatch that star takes one letter more and matching resumes behind it: for
    // "aab" and "*ab" the first try fails at the second letter, the next one fits.
    std::size_t n = 0, p = 0, star = std::string_view::npos, from = 0;
    while (n < name.size()) {
        if (p < pattern.size() && pattern[p] == '*') {
            star = p++;
            from = n;
        } else if (p < pattern.size() && (pattern[p] == '?' || pattern[p] == name[n])) {
            ++p;
            ++n;
        } else if (star != std::string_view::npos) {
            p = star + 1;
            n = ++from;
        } else {
            return false;
        }
    }
    // The name is used up, so what is left of the pattern may only be stars: "a" fits "a*" but not
    // "a?".
    return pattern.find_first_not_of('*', p) == std::string_view::npos;
}

}  // namespace

int FileSystem::Open(const std::string& path, Mode mode)
{
    // O_EXCL makes the call fail with EEXIST when the name is taken, so a new file can't overwrite
    // another.
    const int flags = mode == Mode::Read ? O_RDONLY : O_WRONLY | O_CREAT | O_EXCL;
    return Try([&] { return ::open(path.c_str(), flags | O_CLOEXEC, 0666); });
}

long FileSystem::Read(int file, void* into, std::size_t size)
{
    return Try([&] { return static_cast<long>(::read(file, into, size)); });
}

long FileSystem::Write(int file, const void* from, std::size_t size)
{
    return Try([&] { return static_cast<long>(::write(file, from, size)); });
}

int FileSystem::Sync(int file)
{
    return Try([&] { return ::fsync(file); });
}

int FileSystem::Close(int file)
{
    // Never repeated: after an interruption the file is closed all the same, and its number may belong to another.
    return ::close(file) == 0 || errno == EINTR ? 0 : -errno;
}

int FileSystem::Rename(const std::string& from, const std::string& to)
{
    return Try([&] { return std::rename(from.c_str(), to.c_str()); });
}

int FileSystem::Remove(const std::string& path)
{
    return Try([&] { return ::unlink(path.c_str()); });
}

int FileSystem::MakeFolder(const std::string& path)
{
    return Try([&] { return ::mkdir(path.c_str(), 0777); });
}

int FileSystem::SyncFolder(const std::string& path)
{
    const int folder = Try([&] { return ::open(path.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC); });
    if (folder < 0)
        return folder;
    const int result = Try([&] { return ::fsync(folder); });
    ::close(folder);
    return result == -EINVAL ? 0 : result;  // some file systems have nothing to wait for
}

int FileSystem::GetStatus(const std::string& path, Status& status)
{
    struct stat found = {};
    const int result = Try([&] { return ::stat(path.c_str(), &found); });
    // Left untouched on failure, so callers look at the result before they use the status.
    if (result == 0)
        status = {S_ISDIR(found.st_mode), static_cast<std::size_t>(found.st_size)};
    return result;
}

int FileSystem::List(const std::string& folder, std::vector<std::string>& names)
{
    DIR* open = ::opendir(folder.c_str());
    if (!open)
        return -errno;
    // readdir returns null both at the end and on failure. Only errno tells them apart, so it has
    // to be 0 before each call.
    errno = 0;
    while (const dirent* entry = ::readdir(open)) {
        const std::string_view name = entry->d_name;
        if (name != "." && name != "..")
            names.emplace_back(name);
        errno = 0;
    }
    // Taken before closedir, which may set errno itself. Names found before a failure stay in the
    // list.
    const int result = -errno;
    ::closedir(open);
    return result;
}

std::string Files::Read(const std::string& path)
{
    const auto system = Use();
    const int file = system->Open(path, FileSystem::Mode::Read);
    Check(file, "open", path);
    std::string content;
    FileSystem::Status status;
    // The size is only a hint that saves growing the string. If it is missing or wrong the content
    // is still complete, as the loop goes on until a read gives 0.
    if (system->GetStatus(path, status) == 0)
        content.reserve(status.size + 1);
    long got = 0;
    do {
        const std::size_t done = content.size();
        // For a file of 10000 bytes the first read has room for at least 10001; the second finds
        // the end.
        const std::size_t room = std::max<std::size_t>(content.capacity() - done, 4096);
        content.resize(done + room);
        got = system->Read(file, content.data() + done, room);
        // Cuts off the room that wasn't filled; an error counts as 0 bytes here and is reported
        // after the loop.
        content.resize(done + static_cast<std::size_t>(std::max(got, 0L)));
    } while (got > 0);
    // Comes before the check, which may throw and would leave the file open.
    system->Close(file);
    Check(got, "read", path);
    return content;
}

void Files::WriteNew(const std::string& path, std::string_view content)
{
    const auto system = Use();
    const int file = system->Open(path, FileSystem::Mode::New);
    Check(file, "create", path);
    long result = 0;
    while (!content.empty() && result >= 0) {
        result = system->Write(file, content.data(), content.size());
        // Nothing written and no error would keep this loop running forever, so it counts as a
        // failure.
        if (result == 0)
            result = -EIO;
        if (result > 0)
            content.remove_prefix(static_cast<std::size_t>(result));
    }
    // Needs the file still open, and goes before any rename: otherwise a power cut could leave the
    // new name with incomplete content.
    if (result >= 0)
        result = system->Sync(file);
    const int closed = system->Close(file);  // may be the first to say that the disk is full
    // An earlier error is kept, since it is closer to the cause.
    if (result >= 0)
        result = closed;
    if (result < 0) {
        // Only a file created above gets here. When the name was taken, the check after Open has
        // thrown already, so somebody else's file isn't removed.
        system->Remove(path);
        Fail("write", path, result);
    }
}

void Files::Replace(const std::string& from, const std::string& to)
{
    const auto system = Use();
    // A rename can't cross file systems; it then fails and both files stay as they were.
    Check(system->Rename(from, to), "move a file to", to);
    // The move has happened. Should the folder fail to reach the disk, a power cut brings back the old content, whole.
    system->SyncFolder(FolderOf(to));
}

void Files::Copy(const std::string& from, const std::string& to)
{
    const std::string content = Read(from);
    // In the folder of the target, so that the rename stays within one file system.
    const std::string between = TemporaryName(FolderOf(to));
    WriteNew(between, content);
    try {
        Replace(between, to);
    } catch (...) {
        Use()->Remove(between);
        throw;
    }
}

void Files::Delete(const std::string& path)
{
    const int result = Use()->Remove(path);
    if (result != -ENOENT)
        Check(result, "delete", path);
}

void Files::MakeFolder(const std::string& path)
{
    // Also ends the recursion: "a/b" leads to "a", then to ".", which is a folder. The folders are
    // made on the way back.
    if (path.empty() || IsFolder(path))
        return;
    const std::string above = FolderOf(path);
    // The root is its own parent and would recurse without end.
    if (above != path)
        MakeFolder(above);
    const int result = Use()->MakeFolder(path);
    // Somebody else may have made the folder since the question above, so EEXIST is fine if a
    // folder stands there. A file of that name remains an error.
    if (result != -EEXIST || !IsFolder(path))
        Check(result, "make the folder", path);
}

bool Files::Exists(const std::string& path)
{
    FileSystem::Status status;
    const int result = Use()->GetStatus(path, status);
    // ENOTDIR means that a file stands where the path needs a folder, so nothing can be there.
    return result != -ENOENT && result != -ENOTDIR;
}

bool Files::IsFolder(const std::string& path)
{
    FileSystem::Status status;
    return Use()->GetStatus(path, status) == 0 && status.folder;
}

std::vector<std::string> Files::List(const std::string& folder, std::string_view pattern)
{
    std::vector<std::string> names, paths;
    Use()->List(folder, names);
    // The system lists names in no particular order. This one goes by bytes, so "B" comes before
    // "a".
    std::sort(names.begin(), names.end());
    for (const std::string& name : names) {
        std::string path = Join(folder, name);
        if (Matches(name, pattern) && !IsFolder(path))
            paths.push_back(std::move(path));
    }
    return paths;
}

bool Files::Occupy(const std::string& folder)
{
    static int occupied = -1;  // a phone may start the game twice in one process
    // The lock belongs to the open folder, not to the process: an earlier one of our own would
    // make the new attempt fail.
    if (occupied >= 0)
        ::close(occupied);
    occupied = Try([&] { return ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC); });
    // LOCK_NB answers at once instead of waiting. The descriptor stays open on purpose, as closing
    // it gives up the lock; the system does that when the process ends.
    return occupied < 0 || Try([&] { return ::flock(occupied, LOCK_EX | LOCK_NB); }) != -EWOULDBLOCK;
}

std::string Files::TemporaryName(std::string_view folder)
{
    // Eight digits with leading zeros, as in "~00001a2b.tmp", are what the pattern in
    // DeleteTemporary looks for; change both together.
    return Join(folder, fmt::format("~{:08x}.tmp", std::random_device()()));
}

void Files::DeleteTemporary(const std::string& folder)
{
    // Results are ignored, so one file that can't be removed doesn't keep the others. Names still
    // in use look the same, so nobody may be writing here meanwhile.
    for (const std::string& path : List(folder, "~????????.tmp"))
        Use()->Remove(path);
}

std::string Files::Join(std::string_view first, std::string_view second)
{
    if (first.empty() || second.starts_with('/'))
        return std::string(second);
    if (second.empty())
        return std::string(first);
    return fmt::format("{}{}{}", first, first.ends_with('/') ? "" : "/", second);
}

std::string Files::PersistentFolder()
{
    std::scoped_lock lock(Get().mutex);
    std::string& folder = Get().persistentFolder;
    // Empty means not known yet: SDL is asked on first use and again after an empty path was set.
    if (folder.empty()) {
        char* path = SDL_GetPrefPath("", "Scrumble");
        folder = path ? path : "saved/";
        SDL_free(path);
    }
    return folder;
}

void Files::SetPersistentFolder(std::string path)
{
    std::scoped_lock lock(Get().mutex);
    Get().persistentFolder = std::move(path);
}

std::string Files::ShippedFolder()
{
    static const std::string folder = [] {
        char* base = SDL_GetBasePath();
        std::string at = base ? base : "./";
        SDL_free(base);
        // Installed, it stands beside the program; in a build tree one or two folders above.
        while (at.size() > 1) {
            // From "/opt/game/bin/" this looks in "/opt/game/bin", then "/opt/game", then "/opt",
            // and stops before the root.
            at.pop_back();
            if (at.find_first_not_of('/') == std::string::npos)
                break;
            if (Exists(at + "/assets/catalogue.json"))
                return at + "/assets";
            // Without a slash rfind gives npos, and adding 1 wraps to 0: the path becomes empty
            // and the loop ends.
            at.resize(at.rfind('/') + 1);
        }
        return std::string();
    }();
    return folder;
}

void Files::UseSystem(std::shared_ptr<FileSystem> system)
{
    std::scoped_lock lock(Get().mutex);
    Get().system = system ? std::move(system) : std::make_shared<FileSystem>();
}

}  // namespace engine
