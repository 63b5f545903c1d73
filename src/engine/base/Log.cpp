/*
 * Sends each log line to the standard error output, to a file if one is set, and to the registered
 * hooks. One mutex guards the shared state and is held while printing, so lines of different
 * threads don't mix; the hooks run after it is released. Exceptions are first turned into text and
 * then take the same path.
 */
#include "engine/base/Log.h"

#include <cstdio>
#include <memory>
#include <mutex>
#include <utility>
#include <vector>

#include "engine/tasks/Task.h"

namespace engine {
namespace {

struct State {
    std::mutex mutex;
    std::vector<std::pair<int, std::shared_ptr<Log::Hook>>> hooks;
    std::FILE* file = nullptr;
    std::string path;
    // Only counts up, so the number of a removed hook isn't given out again.
    int lastHook = 0;
    bool echo = true;
};

State& Get()
{
    static State* state = new State;  // never freed: threads may log until the very end
    return *state;
}

const char* Prefix(LogKind kind)
{
    switch (kind) {
        case LogKind::Info:
            return "";
        case LogKind::Warning:
            return "Warning: ";
        case LogKind::Error:
            return "Error: ";
        case LogKind::Assertion:
            return "Assertion: ";
        case LogKind::Exception:
            return "Exception: ";
    }
    return "";
}

}  // namespace

void Log::Write(LogLine line)
{
    State& state = Get();
    std::vector<std::pair<int, std::shared_ptr<Hook>>> hooks;
    {
        std::scoped_lock lock(state.mutex);
        // A hook that logs or removes itself would lock the mutex twice on one thread, so they run
        // from this copy. One may therefore still be called just after RemoveHook returns.
        hooks = state.hooks;
        for (std::FILE* out : {state.echo ? stderr : nullptr, state.file}) {
            if (!out)
                continue;
            std::fprintf(out, "%s%s\n", Prefix(line.kind), line.text.c_str());
            if (!line.stack.empty())
                std::fprintf(out, "%s\n", line.stack.c_str());
            // Keeps the last lines from being lost in a buffer when the program crashes.
            std::fflush(out);
        }
    }
    for (const auto& [id, hook] : hooks)
        (*hook)(line);
}

void Log::Exception(const std::exception& error, std::string_view where, int objectId)
{
    Write(
        {LogKind::Exception, where.empty() ? error.what() : fmt::format("{}: {}", where, error.what()), {}, objectId});
}

void Log::CurrentException(std::string_view where, int objectId)
{
    // Throwing again reveals the type. Without an exception being handled, this would terminate
    // the program.
    try {
        throw;
    } catch (const Cancelled&) {
        // Nothing went wrong.
    } catch (const std::exception& error) {
        Exception(error, where, objectId);
    } catch (...) {
        Write({LogKind::Exception, fmt::format("{}: unknown exception", where), {}, objectId});
    }
}

int Log::AddHook(Hook hook)
{
    State& state = Get();
    std::scoped_lock lock(state.mutex);
    state.hooks.emplace_back(++state.lastHook, std::make_shared<Hook>(std::move(hook)));
    return state.lastHook;
}

void Log::RemoveHook(int id)
{
    State& state = Get();
    std::scoped_lock lock(state.mutex);
    std::erase_if(state.hooks, [id](const auto& entry) { return entry.first == id; });
}

bool Log::SetFile(const std::string& path)
{
    State& state = Get();
    std::scoped_lock lock(state.mutex);
    if (state.file)
        std::fclose(state.file);
    // Empties an existing file. If it can't be opened, the former one is closed all the same.
    state.file = path.empty() ? nullptr : std::fopen(path.c_str(), "w");
    state.path = state.file ? path : std::string();
    return path.empty() || state.file;
}

std::string Log::FilePath()
{
    State& state = Get();
    std::scoped_lock lock(state.mutex);
    return state.path;
}

void Log::SetEcho(bool on)
{
    State& state = Get();
    std::scoped_lock lock(state.mutex);
    state.echo = on;
}

}  // namespace engine
