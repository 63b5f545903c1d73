#pragma once

#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/Mail.h"
#include "engine/tasks/Task.h"
#include "foundation/files/FileManager.h"
#include "foundation/reporting/Reporting.h"

namespace Tamsel::Reporting {

/// The lines of the log, for reports. Lines may come from any thread.
class TrackedLogs final : public FileManager::IFile {
public:
    void AddLog(std::string message);
    void AddError(const std::string& message, const std::string& stack);

    std::string Filename() const override { return "trim"; }
    std::string Extension() const override { return ".log"; }
    bool Backup() const override { return false; }
    void Describe(engine::Fields& f) override;

private:
    std::mutex mutex_;
    std::vector<std::string> lines_;
};

/// Sends what the player writes, and errors if the player wants to, as a letter with a picture, the saved run and the
/// logs. Where it goes stands in the environment:
///
///     SCRUMBLE_MAIL_HOST          the SMTP server, which has to offer STARTTLS; without it the letter becomes a file
///     SCRUMBLE_MAIL_PORT          its port; 587 if not set
///     SCRUMBLE_MAIL_MAILBOX       the sender's address, which is also the name to log in with
///     SCRUMBLE_MAIL_PASSWORD      the password of that mailbox
///     SCRUMBLE_MAIL_RECEIVER      the address that gets the letter; the mailbox itself if not set
///     SCRUMBLE_MAIL_CERTIFICATES  a file of certificates to trust; the system's own if not set
class EmailReporter final : public IReporter, public engine::TaskOwner {
public:
    EmailReporter();
    ~EmailReporter() override;

    ReporterStatus Status() const override { return status_; }
    bool DryRun() const override { return dryRun_; }
    void SetDryRun(bool dryRun) override { dryRun_ = dryRun; }
    engine::Task<void> RequestReport(ReportType type, std::optional<StackTraceException> error) override;

private:
    /// What the log has told. Another thread may still be telling it when the reporter goes.
    struct Heard {
        void Add(const engine::LogLine& line);

        TrackedLogs lines;
        std::mutex mutex;
        std::vector<StackTraceException> errors;  ///< not asked about yet
    };

    engine::Task<void> WatchErrors();
    engine::Mail Write(ReportType type, const std::string& summary,
                       const std::optional<StackTraceException>& error) const;
    bool Attach(engine::Mail& mail, engine::Mail::Attachment attachment, const std::string& path,
                const char* failure) const;
    void Keep(const engine::Mail& mail) const;
    engine::Task<void> Send(engine::Mail mail);

    engine::MailServer server_;
    std::string receiver_;
    std::shared_ptr<Heard> heard_ = std::make_shared<Heard>();
    ReporterStatus status_ = ReporterStatus::None;
    bool dryRun_ = false;
    int logHook_ = 0;
};

}  // namespace Tamsel::Reporting
