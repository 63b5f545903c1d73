/*
 * Keeps an error's message beside its stack, held as single lines; the stack comes in as one text
 * that is cut here or as lines already cut, and leaves joined again.
 */
#include "foundation/reporting/StackTraceException.h"

#include <utility>

namespace Tamsel {

StackTraceException::StackTraceException(std::string message, std::string_view stackTrace)
    : message_(std::move(message))
{
    // Cuts at each line break and leaves the rest for the line after the loop: "a\nb\n" gives "a",
    // "b" and an empty line, which StackTrace() joins to the same text.
    for (std::size_t end; (end = stackTrace.find('\n')) != std::string_view::npos; stackTrace.remove_prefix(end + 1))
        stackTrace_.emplace_back(stackTrace.substr(0, end));
    stackTrace_.emplace_back(stackTrace);
}

StackTraceException::StackTraceException(std::string message, std::vector<std::string> lines)
    : message_(std::move(message)), stackTrace_(std::move(lines))
{
}

StackTraceException::StackTraceException(const std::exception& error, std::vector<std::string> lines)
    : StackTraceException(error.what(), std::move(lines))
{
}

std::string StackTraceException::StackTrace() const
{
    std::string text;
    for (std::size_t i = 0; i < stackTrace_.size(); ++i)
        text += (i ? "\n" : "") + stackTrace_[i];
    return text;
}

std::string StackTraceException::ToText() const
{
    return "Tamsel.Global.StackTraceException" + (message_.empty() ? "" : ": " + message_);
}

}  // namespace Tamsel
