/*
 * Stands between the reporters and the interface: it decides whether an error may ask the player,
 * and turns the question and its answer, which travel as events, into a task to wait for.
 * `openQuestions` counts the dialogs in progress and keeps a second one from opening. The
 * functions for logging swallow their own failures.
 */
#include "foundation/reporting/ReportingExtensions.h"

#include "engine/app/Runtime.h"
#include "engine/base/Log.h"
#include "foundation/Game.h"

namespace Tamsel {

using namespace Reporting;

namespace {

int openQuestions = 0;

// Lives in the frame of the waiting task, so the count also drops if that task ends early. A copy
// would count down without having counted up.
struct OpenQuestion {
    OpenQuestion() { ++openQuestions; }
    OpenQuestion(const OpenQuestion&) = delete;
    ~OpenQuestion() { --openQuestions; }
};

/// Ends the subscription on every way out of a task.
struct Listening {
    engine::Subscription subscription;
    ~Listening() { subscription.End(); }
};

}  // namespace

std::vector<std::string>& Reporting::SeenBugReports()
{
    // `RequestReport` keeps this reference while it waits for the player, so the list has to stay
    // the same object; `Reset` clears it in place.
    static std::vector<std::string> messages;
    return messages;
}

void Reporting::Reset()
{
    SeenBugReports().clear();
    reportUnhandledExceptions = true;
}

void ReportingExtensions::LogException(const std::exception& error, std::string_view where) noexcept
{
    try {
        engine::Log::Exception(error, where);
    } catch (...) {
        // Out of memory, most likely. Whoever caught the first error wants to go on.
    }
}

void ReportingExtensions::LogCurrentException(std::string_view where) noexcept
{
    try {
        engine::Log::CurrentException(where);
    } catch (...) {
    }
}

engine::Task<void> ReportingExtensions::RequestFeedback(IReporter& reporter)
{
    return reporter.RequestReport(ReportType::Feedback, std::nullopt);
}

engine::Task<void> ReportingExtensions::RequestBugReport(IReporter& reporter, const StackTraceException& error)
{
    return reporter.RequestReport(ReportType::BugReport, error);
}

engine::Task<void> ReportingExtensions::ReportUnhandledException(IReporter& reporter, const StackTraceException& error)
{
    // Turned away before `RequestReport` can note the message as seen, so the same error may still
    // ask later.
    if (!reportUnhandledExceptions || IsActive(reporter.Status()) || IsWaitingForPlayer())
        return {};
    return reporter.RequestReport(ReportType::BugReport, error);
}

bool ReportingExtensions::IsWaitingForPlayer()
{
    return openQuestions > 0;
}

// `reporter` is a `Ref` because the reporter may be gone when the player answers; hence the test
// before `SetDryRun`.
engine::Task<ReportingExtensions::Answer> ReportingExtensions::AwaitDialogEventResponse(engine::Ref<IReporter> reporter,
                                                                                        ReportType type)
{
    // The first answer would end both questions.
    if (IsWaitingForPlayer() || !Game::Events().HasListeners<RequestEvent>())
        co_return Answer();

    const OpenQuestion open;
    engine::Completion<ResponseEvent> answer;
    // The listener must be in place before the request is posted, since an answer such as NotAsked
    // may come during `Post`.
    const Listening listening{Game::Events().AddListener<ResponseEvent>([answer](ResponseEvent& event) mutable {
        answer.Set(event);
        return ListenerResponse::EventAborted;
    })};
    Game::Events().Post(RequestEvent(type));

    using Response = ResponseEvent::Response;
    const ResponseEvent response = co_await answer.GetTask();
    if (response.response == Response::SendReportDryRun && reporter)
        reporter->SetDryRun(true);
    // NotAsked gives false for both, Exit counts as asked but not to be sent, and both ways of
    // sending give true twice.
    const bool asked = response.response != Response::NotAsked;
    co_return Answer{asked, asked && response.response != Response::Exit, response.message};
}

engine::Task<ResponseEvent::Response> ReportingExtensions::AwaitDebugResponse()
{
    engine::Log::Info("Debug response, press Z to send an email or C for a dry run");
    // Looks once a frame until one of the keys is released; Z wins if both are released in the
    // same frame.
    for (;;) {
        const engine::Devices& devices = engine::Runtime::Current().devices;
        if (devices.Released(engine::Key::Z))
            co_return ResponseEvent::Response::SendReport;
        if (devices.Released(engine::Key::C))
            co_return ResponseEvent::Response::SendReportDryRun;
        co_await engine::NextFrame();
    }
}

}  // namespace Tamsel
