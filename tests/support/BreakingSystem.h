/*
 * Passes file operations on to the real file system until a countdown runs out, then returns an
 * error or kills the process. The operations here share the one count in callsLeft, whatever their
 * kind, so running the same work with 0, 1, 2 and so on breaks it one step later each time.
 */
#pragma once

#include <csignal>

#include "engine/base/Files.h"

/// Fails, or stops as a power cut would, at the given call. It doesn't wait for the disk.
class BreakingSystem : public engine::FileSystem {
public:
    BreakingSystem(int callsLeft, bool forEver) : callsLeft(callsLeft), forEver(forEver) {}

    int Open(const std::string& path, Mode mode) override
    {
        return Do([&] { return FileSystem::Open(path, mode); });
    }
    long Read(int file, void* into, std::size_t size) override
    {
        return Do([&] { return FileSystem::Read(file, into, size); });
    }
    long Write(int file, const void* from, std::size_t size) override
    {
        // Half of the data is still written before the error: of 100 bytes, 50 are in the file.
        if (Breaks()) {
            FileSystem::Write(file, from, size / 2);
            return Broken(-28);
        }
        return FileSystem::Write(file, from, size);
    }
    int Sync(int file) override
    {
        return Do([] { return 0; });
    }
    int Close(int file) override
    {
        // Closed before counting, so that a failing close doesn't leave the file open.
        const int result = FileSystem::Close(file);
        return Breaks() ? Broken(-5) : result;
    }
    int Rename(const std::string& a, const std::string& b) override
    {
        return Do([&] { return FileSystem::Rename(a, b); });
    }
    int Remove(const std::string& path) override
    {
        return Do([&] { return FileSystem::Remove(path); });
    }
    int MakeFolder(const std::string& path) override
    {
        return Do([&] { return FileSystem::MakeFolder(path); });
    }
    int SyncFolder(const std::string& path) override
    {
        return Do([] { return 0; });
    }

    int callsLeft;
    bool forEver;
    bool kills = false;  ///< the whole program, instead of failing
    bool broke = false;

private:
    template <class Call>
    auto Do(Call call) -> decltype(call())
    {
        return Breaks() ? Broken(-5) : call();
    }
    bool Breaks()
    {
        // With 2 calls left, two succeed and the third breaks. The count goes on below 0, so later
        // calls work again unless forEver is set.
        const bool breaks = forEver ? callsLeft <= 0 : callsLeft == 0;
        --callsLeft;
        broke |= breaks;
        return breaks;
    }
    int Broken(int error) const
    {
        // This signal can't be caught, so no destructor gets to tidy up and the files stay as they
        // are.
        if (kills)
            std::raise(SIGKILL);
        return error;
    }
};
