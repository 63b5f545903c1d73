/*
 * Follows a report from the request to the player's answer. A request posts an event on the bus, a
 * panel that listens opens, and the reporter's coroutine sleeps until a response is posted, which
 * finishes it within that same call. One request can wait at a time, whichever reporter made it,
 * and without a listener a request ends at once with an answer that sends nothing. The remaining
 * tests cover errors that are reported by themselves, a reporter that goes during a log call, and
 * the text of an exception.
 */
#include "engine/base/Log.h"
#include "engine/objects/World.h"
#include "foundation/TestGame.h"
#include "foundation/reporting/EmailReporter.h"
#include "foundation/reporting/ReportingExtensions.h"

namespace {

using namespace Tamsel;
using Extensions = ReportingExtensions;
using Response = Reporting::ResponseEvent::Response;

/// Asks the player and notes the answer.
class AskingReporter : public Reporting::IReporter {
public:
    Reporting::ReporterStatus Status() const override { return status; }
    bool DryRun() const override { return dryRun; }
    void SetDryRun(bool on) override { dryRun = on; }
    engine::Task<void> RequestReport(Reporting::ReportType type, std::optional<StackTraceException> error) override
    {
        // Counted before the wait, so a request that is still open shows up too.
        ++requests;
        const auto asked = Extensions::AwaitDialogEventResponse(this, type);
        answer = co_await asked;
    }

    Reporting::ReporterStatus status = Reporting::ReporterStatus::None;
    bool dryRun = false;
    int requests = 0;
    // Empty until the player has answered or the request was turned down; tests reset it so that
    // an old answer isn't taken for a new one.
    std::optional<Extensions::Answer> answer;
};

// Stands in for the window. It continues the event and notes it, so the number of entries tells
// how often a window would have opened.
class Panel : public engine::Component {
public:
    ListenerResponse Open(Reporting::RequestEvent& event)
    {
        opened.push_back(event.reportType);
        return ListenerResponse::Continue;
    }
    std::vector<Reporting::ReportType> opened;
};

class Reports : public TestGame {
protected:
    engine::World world;
    // Created by world, so it has to be declared after it.
    Panel& panel = world.Create("panel").Add<Panel>();
    AskingReporter reporter;
};

TEST_F(Reports, AskThePlayer)
{
    bus.AddListener(&panel, &Panel::Open);
    struct Case {
        Response response;
        bool send, dryRun;
    };
    // The reporter is the same in all four cases and its dry run persists: the third case switches
    // it on, and the plain SendReport of the fourth leaves it on.
    for (const Case& c : {Case{Response::Exit, false, false}, Case{Response::SendReport, true, false},
                          Case{Response::SendReportDryRun, true, true}, Case{Response::SendReport, true, true}}) {
        reporter.answer.reset();
        const auto request = Extensions::RequestFeedback(reporter);
        ASSERT_FALSE(request.IsDone());
        EXPECT_TRUE(Extensions::IsWaitingForPlayer());
        AskingReporter second;
        // The second request neither waits nor opens the panel, which is why eight requests leave
        // four entries in the end.
        EXPECT_TRUE(Extensions::RequestFeedback(second).IsDone()) << "only one at a time";
        EXPECT_FALSE(second.answer->send);
        bus.Post(Reporting::ResponseEvent(c.response, "hello"));
        ASSERT_TRUE(request.IsDone());
        EXPECT_EQ(reporter.answer->send, c.send);
        EXPECT_EQ(reporter.answer->message, "hello");
        EXPECT_EQ(reporter.dryRun, c.dryRun);
        EXPECT_FALSE(Extensions::IsWaitingForPlayer());
        // The wait takes its listener off the bus again, or listeners would pile up with the
        // requests.
        EXPECT_FALSE(bus.HasListeners<Reporting::ResponseEvent>());
    }
    EXPECT_EQ(panel.opened.size(), 4u);
}

// Nobody hears a request if no listener was added, if it was removed, or if its component was
// destroyed.
TEST_F(Reports, EndAtOnceWhenNobodyHearsThem)
{
    EXPECT_TRUE(Extensions::RequestFeedback(reporter).IsDone());
    EXPECT_FALSE(reporter.answer->send);

    bus.AddListener(&panel, &Panel::Open);
    bus.RemoveListener(&panel, &Panel::Open);
    EXPECT_TRUE(Extensions::RequestFeedback(reporter).IsDone());
    bus.AddListener(&panel, &Panel::Open);
    // The listener isn't removed here, the bus has to notice that its owner is gone. The panel
    // mustn't be used after this.
    panel.DestroyNow();
    world.Frame(0.02);
    EXPECT_TRUE(Extensions::RequestFeedback(reporter).IsDone());
    EXPECT_FALSE(Extensions::IsWaitingForPlayer());
}

TEST_F(Reports, OfErrorsWaitForNobodyWhoIsBusy)
{
    bus.AddListener(&panel, &Panel::Open);
    const StackTraceException error("broken", "");
    // A reporter that is busy with a report isn't asked for another one.
    reporter.status = Reporting::ReporterStatus::Generating;
    Extensions::ReportUnhandledException(reporter, error);
    EXPECT_EQ(reporter.requests, 0);

    reporter.status = Reporting::ReporterStatus::None;
    Extensions::ReportUnhandledException(reporter, error);
    Extensions::ReportUnhandledException(reporter, error);
    EXPECT_EQ(reporter.requests, 1) << "the player is still writing";
    // Ends the open request, so that the switch alone can be the reason why the count stays at 1.
    bus.Post(Reporting::ResponseEvent(Response::Exit));
    Reporting::reportUnhandledExceptions = false;
    Extensions::ReportUnhandledException(reporter, error);
    EXPECT_EQ(reporter.requests, 1);
}

TEST_F(Reports, TheLogCanBeSpeakingWhenTheirReporterGoes)
{
    std::unique_ptr<Reporting::EmailReporter> going;
    // The hook is added before the reporter exists and destroys it in the middle of a log call,
    // while the list of hooks is in use.
    const int hook = engine::Log::AddHook([&](const engine::LogLine&) { going.reset(); });
    going = std::make_unique<Reporting::EmailReporter>();
    engine::Log::Info("Woof");  // which both were to hear
    EXPECT_FALSE(going);
    // The hook refers to a local variable and must not outlive it.
    engine::Log::RemoveHook(hook);
}

TEST_F(Reports, KeepTheStackAsText)
{
    // The empty line in the middle must survive when the stack is taken apart and put together
    // again.
    const std::string stack = "first\n\nthird";
    const StackTraceException error("broken", stack);
    EXPECT_EQ(error.StackTrace(), stack);
    EXPECT_EQ(error.ToText(), "Tamsel.Global.StackTraceException: broken");
    // Without a message the colon is left out as well.
    EXPECT_EQ(StackTraceException("", std::vector<std::string>{}).ToText(), "Tamsel.Global.StackTraceException");

    Extensions::LogException(error, "here");
    EXPECT_EQ(complaints.size(), 1u);
    EXPECT_TRUE(NoReporter().RequestReport(Reporting::ReportType::Feedback, {}).IsDone());
}

}  // namespace
