#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Tracked.h"
#include "engine/tasks/Task.h"
#include "foundation/Events.h"
#include "foundation/reporting/StackTraceException.h"

namespace Tamsel {

/// Reports to the makers of the game: what the player writes, and errors. Main thread only: who hears of an error on
/// another thread hands it over first.
namespace Reporting {

enum class ReportType {
    Feedback = 0,  ///< the player asked to write
    BugReport = 1  ///< an error asked for it
};

enum class ReporterStatus {
    None = 0,
    Generating = 2,
    ReadyForReport = 3,
    Reporting = 4  ///< sending
};

/// Off: errors are only logged.
inline bool reportUnhandledExceptions = true;

/// Messages of the errors for which a report was asked for. Each can open the dialog once.
std::vector<std::string>& SeenBugReports();

class IReport {
public:
    virtual ~IReport() = default;
    virtual std::string Serialize() const = 0;
    virtual engine::Task<void> Send() = 0;
    virtual void AttachFile(const std::string& sourcePath, const std::string& mediaType) = 0;
};

/// It is shut down by its destructor.
class IReporter : public engine::Tracked {
public:
    virtual ReporterStatus Status() const = 0;
    /// Reports are written to a file instead of being sent.
    virtual bool DryRun() const = 0;
    virtual void SetDryRun(bool dryRun) = 0;
    /// Ends when the report has been sent or dropped.
    virtual engine::Task<void> RequestReport(ReportType type, std::optional<StackTraceException> error) = 0;
};

/// Asks the interface for the player's words.
struct RequestEvent : IMetaEvent {
    explicit RequestEvent(ReportType reportType) : reportType(reportType) {}
    ReportType reportType;
};

/// The player's answer.
struct ResponseEvent : IMetaEvent {
    enum class Response {
        Exit = 0,
        SendReport = 1,
        SendReportDryRun = 2,
        NotAsked = 3  ///< no letter can open now
    };

    explicit ResponseEvent(Response response, std::string message = {})
        : response(response), message(std::move(message))
    {
    }
    Response response;
    std::string message;
};

/// Forgets what was reported, for the time between two tests.
void Reset();

}  // namespace Reporting

/// Does nothing, for when no real reporter can be made.
class NoReporter final : public Reporting::IReporter {
public:
    Reporting::ReporterStatus Status() const override { return Reporting::ReporterStatus::None; }
    bool DryRun() const override { return dryRun_; }
    void SetDryRun(bool dryRun) override { dryRun_ = dryRun; }
    engine::Task<void> RequestReport(Reporting::ReportType type, std::optional<StackTraceException> error) override
    {
        co_return;
    }

private:
    bool dryRun_ = false;
};

}  // namespace Tamsel
