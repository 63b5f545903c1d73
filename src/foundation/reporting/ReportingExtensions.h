#pragma once

#include <exception>
#include <string>
#include <string_view>

#include "engine/tasks/Task.h"
#include "foundation/reporting/Reporting.h"

namespace Tamsel {

/// What reporters and those who meet errors share.
class ReportingExtensions {
public:
    /// Where caught errors go. Never throws and never waits; may be called on any thread. The running reporter hears of
    /// it through the log.
    static void LogException(const std::exception& error, std::string_view where = {}) noexcept;
    /// The same for the error being handled, whatever its type; for use in a catch block.
    static void LogCurrentException(std::string_view where) noexcept;

    static engine::Task<void> RequestFeedback(Reporting::IReporter& reporter);
    static engine::Task<void> RequestBugReport(Reporting::IReporter& reporter, const StackTraceException& error);
    /// Does nothing while the reporter is busy or waits for the player.
    static engine::Task<void> ReportUnhandledException(Reporting::IReporter& reporter,
                                                       const StackTraceException& error);

    static bool IsActive(Reporting::ReporterStatus status) { return status > Reporting::ReporterStatus::None; }
    /// The player is being asked for words.
    static bool IsWaitingForPlayer();

    struct Answer {
        bool asked = false;  ///< the player saw the question
        bool send = false;
        std::string message;
    };
    /// Asks the player. Ends at once, without sending, when nobody hears the question or another one is open.
    static engine::Task<Answer> AwaitDialogEventResponse(engine::Ref<Reporting::IReporter> reporter,
                                                         Reporting::ReportType type);
    /// The same by keyboard, for trying things out: Z sends, C only pretends to.
    static engine::Task<Reporting::ResponseEvent::Response> AwaitDebugResponse();
};

/// Runs a step on which the following ones don't depend: what it throws is logged as an error of `what`.
template <class Step>
void Attempt(std::string_view what, const Step& step)
{
    try {
        step();
    } catch (...) {
        ReportingExtensions::LogCurrentException(what);
    }
}

}  // namespace Tamsel
