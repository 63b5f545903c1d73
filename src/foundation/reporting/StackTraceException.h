#pragma once

#include <exception>
#include <string>
#include <string_view>
#include <vector>

namespace Tamsel {

/// An error with the stack of the place where it happened, as text. Reporters are handed errors in this form.
class StackTraceException : public std::exception {
public:
    StackTraceException(std::string message, std::string_view stackTrace);
    StackTraceException(std::string message, std::vector<std::string> lines);
    /// Keeps the message of another error.
    explicit StackTraceException(const std::exception& error, std::vector<std::string> lines = {});

    const char* what() const noexcept override { return message_.c_str(); }
    const std::string& Message() const { return message_; }
    std::string StackTrace() const;
    /// The name of the class and the message.
    std::string ToText() const;

private:
    std::string message_;
    std::vector<std::string> stackTrace_;
};

}  // namespace Tamsel
