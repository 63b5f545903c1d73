#pragma once

#include <fmt/core.h>

#include <exception>
#include <functional>
#include <string>
#include <string_view>

namespace engine {

enum class LogKind { Info, Warning, Error, Assertion, Exception };

struct LogLine {
    LogKind kind = LogKind::Info;
    std::string text;
    std::string stack;  ///< where it happened, as far as known
    int objectId = 0;   ///< id of the object concerned, or 0
};

/// The log of the program. Safe from any thread.
class Log {
public:
    using Hook = std::function<void(const LogLine&)>;

    static void Info(std::string_view text, int objectId = 0)
    {
        Write({LogKind::Info, std::string(text), {}, objectId});
    }
    static void Warning(std::string_view text, int objectId = 0)
    {
        Write({LogKind::Warning, std::string(text), {}, objectId});
    }
    static void Error(std::string_view text, int objectId = 0)
    {
        Write({LogKind::Error, std::string(text), {}, objectId});
    }
    static void Exception(const std::exception& error, std::string_view where = {}, int objectId = 0);
    /// Logs the exception being handled, whatever its type, but for `Cancelled`; to be called inside a catch block.
    static void CurrentException(std::string_view where, int objectId = 0);
    static void Write(LogLine line);

    /// Called for every line, on the thread that wrote it: queue there, act later. Returns a number for `RemoveHook`.
    static int AddHook(Hook hook);
    static void RemoveHook(int id);

    /// Also keeps the lines in this file; an empty path stops that. False when it can't be written.
    static bool SetFile(const std::string& path);
    static std::string FilePath();
    /// Whether lines are printed on the standard error output.
    static void SetEcho(bool on);
};

}  // namespace engine
