/*
 * Turns errors and the player's words into letters, sent by mail or kept as a file. A log hook,
 * which may run on any thread, fills `Heard`; `WatchErrors` empties its queue once a frame and
 * offers each exception for a report. `RequestReport` captures the screen, waits for the player,
 * gathers the attachments and hands the letter to `Send`. `status_` stays None until the player
 * has agreed, and from then on lets no second report through. `Heard` has its own locks;
 * everything else belongs to the main thread.
 */
#include "foundation/reporting/EmailReporter.h"

#include <unistd.h>

#include <algorithm>
#include <charconv>
#include <cstdlib>

#include "engine/base/Files.h"
#include "engine/base/System.h"
#include "engine/draw/Picture.h"
#include "engine/json/Json.h"
#include "engine/view/Screen.h"
#include "engine/view/View.h"
#include "foundation/Game.h"
#include "foundation/files/Platform.h"
#include "foundation/reporting/ReportingExtensions.h"

namespace Tamsel::Reporting {

using engine::Log;
using engine::LogKind;

namespace {

// An unset variable reads as an empty string, so the constructor tests for both with `empty()`.
std::string Setting(const char* name)
{
    const char* value = std::getenv((std::string("SCRUMBLE_MAIL_") + name).c_str());
    return value ? value : "";
}

/// In the folder for files that may go.
std::string TemporaryPath(const std::string& name)
{
    return Game::Platform().FilePath(name, PathType::Temp);
}

/// What the game runs on.
std::string DescribeDevice(const std::string& summary)
{
    using engine::JsonValue;
    JsonValue report = JsonValue::Object();
    report.Add("summary", summary);
    JsonValue& dimensions = report.Add("dimensions", JsonValue::Object());
    dimensions.Add("platform", Game::Platform().PlatformName());
    dimensions.Add("version", engine::System::Version());
    JsonValue& device = report.Add("deviceMetadata", JsonValue::Object());
    device.Add("language", engine::System::LanguageName());
    device.Add("width", double(engine::Screen::Size().x));
    device.Add("height", double(engine::Screen::Size().y));
    // Pages times bytes per page, in units of 2^20 bytes: 2097152 pages of 4096 bytes give 8192.
    // The product is taken in doubles, as it could overflow a 32-bit long.
    device.Add("memoryInMegabytes", double(::sysconf(_SC_PHYS_PAGES)) * double(::sysconf(_SC_PAGESIZE)) / (1 << 20));
    device.Add("processors", long(::sysconf(_SC_NPROCESSORS_ONLN)));
    return engine::WriteJson(report);
}

}  // namespace

// --- Lines

void TrackedLogs::AddLog(std::string message)
{
    const std::lock_guard guard(mutex_);
    lines_.push_back(std::move(message));
}

void TrackedLogs::AddError(const std::string& message, const std::string& stack)
{
    constexpr char kEdge[] = "*** EXCEPTION ***";
    // One lock for the whole block, so that no line from another thread lands between the two
    // edges.
    const std::lock_guard guard(mutex_);
    lines_.push_back(kEdge);
    lines_.push_back("    " + message);
    // Splits the stack at line breaks and drops empty lines. "a\n\nb" gives "a" and "b"; without a
    // final break `end` is the size, and `from` then steps past it and ends the loop.
    for (std::size_t from = 0; from < stack.size();) {
        const std::size_t end = std::min(stack.find('\n', from), stack.size());
        if (end > from)
            lines_.push_back("     " + stack.substr(from, end - from));
        from = end + 1;
    }
    lines_.push_back(kEdge);
}

void TrackedLogs::Describe(engine::Fields& f)
{
    // Other threads may add lines while the file is written. Code that `f` runs must not log an
    // info line or an error on this thread: the hook would lock the same mutex again.
    const std::lock_guard guard(mutex_);
    f("Logs", lines_, engine::Fields::Replace);
}

// --- The reporter

EmailReporter::EmailReporter() : receiver_(Setting("RECEIVER"))
{
    server_.host = Setting("HOST");
    server_.user = Setting("MAILBOX");
    server_.password = Setting("PASSWORD");
    server_.certificates = Setting("CERTIFICATES");
    const std::string port = Setting("PORT");
    // If the text is empty or not a number, `from_chars` leaves `server_.port` as it was, which
    // keeps the default.
    std::from_chars(port.data(), port.data() + port.size(), server_.port);
    if (receiver_.empty())
        receiver_ = server_.user;
    dryRun_ = server_.host.empty();
    // The hook holds its own share of `Heard` and not `this`, so a call still running on another
    // thread has valid data after the reporter is gone.
    logHook_ = Log::AddHook([heard = heard_](const engine::LogLine& line) { heard->Add(line); });
    WatchErrors();
}

EmailReporter::~EmailReporter()
{
    Log::RemoveHook(logHook_);
    // Must happen here, while the members still exist: the guards in `RequestReport` and `Send`
    // use `status_` and `Keep` when their tasks end.
    EndTasks();
}

void EmailReporter::Heard::Add(const engine::LogLine& line)
{
    if (line.kind == LogKind::Warning)
        return;
    if (line.kind == LogKind::Info) {
        lines.AddLog(line.text);
        return;
    }
    // Errors and exceptions both enter the log lines, but only exceptions go on to the queue that
    // can ask the player.
    lines.AddError(line.text, line.stack);
    if (line.kind != LogKind::Exception)
        return;
    const std::lock_guard guard(mutex);
    errors.emplace_back(line.text, line.stack);
}

/// The player is asked from the main thread, whichever one the error was on.
engine::Task<void> EmailReporter::WatchErrors()
{
    while (true) {
        co_await engine::NextFrame();
        // The swap keeps the lock short. Reporting under it could log an exception, and the hook
        // would then lock the same mutex again. An error that is turned away below doesn't return
        // to the queue.
        std::vector<StackTraceException> errors;
        {
            const std::lock_guard guard(heard_->mutex);
            errors.swap(heard_->errors);
        }
        for (const StackTraceException& error : errors)
            ReportingExtensions::ReportUnhandledException(*this, error);
    }
}

engine::Task<void> EmailReporter::RequestReport(ReportType type, std::optional<StackTraceException> error)
{
    std::vector<std::string>& seen = SeenBugReports();
    const bool isBug = type == ReportType::BugReport && error;
    if (isBug) {
        if (std::find(seen.begin(), seen.end(), error->Message()) != seen.end())
            co_return;
        // Noted before the dialog opens, so that the same error, thrown again every frame, doesn't
        // ask again while the player is still writing.
        seen.push_back(error->Message());
    }
    if (status_ != ReporterStatus::None)
        co_return;

    // What the player sees now, without the dialog.
    engine::Picture screen;
    if (engine::View* view = engine::View::Current())
        screen = view->Capture();
    const ReportingExtensions::Answer answer = co_await ReportingExtensions::AwaitDialogEventResponse(this, type);
    if (isBug && !answer.asked)
        std::erase(seen, error->Message());  // it asks the next time
    // Checked a second time because `status_` is still None during the dialog, and another report
    // may have started meanwhile.
    if (!answer.send || status_ != ReporterStatus::None)
        co_return;

    // The pointer below owns nothing, yet a `shared_ptr` calls its deleter for null too. So
    // `status_` goes back to None on a return, on an exception and when the task is ended early.
    status_ = ReporterStatus::Generating;
    // A letter that can't be written must not keep the next one from going.
    const std::shared_ptr<void> ready(nullptr, [this](void*) { status_ = ReporterStatus::None; });
    Log::Info("EmailReporter - Starting report generation");
    const std::string summary = answer.message.empty() ? "Exception" : answer.message;
    engine::Mail mail = Write(type, summary, error);
    // An empty picture, as when there was no view, or a failed write only costs the letter its
    // screenshot.
    const std::string screenshot = TemporaryPath("screenshot.jpg");
    if (!screen.Empty() && screen.WriteJpeg(screenshot))
        Attach(mail, {"screenshot.jpg", "image/jpeg"}, screenshot, "EmailReporter.GenerateAttachments failed");
    co_await Game::Platform().Saved();
    // Before the first run there is nothing to tell of.
    if (Attach(mail, {"save.data", "text/plain"}, Game::Platform().AutosavePath() + ".json",
               "EmailReporter - Report attachments failed")) {
        mail.attachments.push_back({"device.json", "text/plain", DescribeDevice(summary)});
        Attach(mail, {"player.log", "text/plain"}, Log::FilePath(), "EmailReporter - Player log copy failed");
        // The lines are attached from the file, so they have to be saved, and the save awaited,
        // before `Attach` reads it.
        FileManager::SaveFile(heard_->lines);
        co_await Game::Platform().Saved();
        Attach(mail, {"errors.log", "text/plain"}, FileManager::FilePath(heard_->lines),
               "EmailReporter - error log copy failed");
    }
    status_ = ReporterStatus::ReadyForReport;
    Log::Info("EmailReporter - Report Ready");
    status_ = ReporterStatus::Reporting;
    Log::Info("EmailReporter.SendReport - Sending");
    co_await Send(std::move(mail));
}

engine::Mail EmailReporter::Write(ReportType type, const std::string& summary,
                                  const std::optional<StackTraceException>& error) const
{
    engine::Mail mail;
    mail.sender = server_.user;
    mail.senderName = "Error Poster";
    mail.receiver = receiver_;
    mail.subject = "Scrumble - " + std::string(type == ReportType::Feedback ? "Feedback" : "BugReport");
    mail.text = Game::Platform().PlatformName() + "  ---  " + engine::System::Version() + "  ---  " +
                engine::System::LanguageName() + "\n" + summary + "\n\nbuild " + engine::System::BuildLabel() + "\n";
    if (error) {
        mail.subject += "  ---   " + error->Message();
        mail.text += "\n" + error->ToText() + "\n" + error->StackTrace() + "\n";
    }
    // A subject is a single header line, but an error message may have several: "a\nb" becomes "a
    // b".
    std::replace_if(
        mail.subject.begin(), mail.subject.end(), [](char letter) { return letter == '\n' || letter == '\r'; }, ' ');
    return mail;
}

/// Answers whether it is there. The letter goes without it, too.
bool EmailReporter::Attach(engine::Mail& mail, engine::Mail::Attachment attachment, const std::string& path,
                           const char* failure) const
{
    if (path.empty())
        return false;
    try {
        // Read before the attachment is added, so a failed read leaves the letter unchanged.
        attachment.content = engine::Files::Read(path);
        mail.attachments.push_back(std::move(attachment));
        return true;
    } catch (const std::exception& error) {
        Log::Error(std::string(failure) + ": " + error.what());
        return false;
    }
}

// Writes down the names of the attachments, not their contents. The file name is the same for
// every letter.
void EmailReporter::Keep(const engine::Mail& mail) const
{
    engine::JsonValue letter = engine::JsonValue::Object();
    letter.Add("subject", mail.subject);
    letter.Add("text", mail.text);
    engine::JsonValue& names = letter.Add("attachments", engine::JsonValue::List());
    for (const engine::Mail::Attachment& attachment : mail.attachments)
        names.Add(attachment.name);
    FileManager::SaveString(engine::WriteJson(letter), "report.json", "", false, PathType::Temp);
}

engine::Task<void> EmailReporter::Send(engine::Mail mail)
{
    // Without a server, if it doesn't take the letter, or if the game is closed meanwhile, the letter becomes a file.
    bool isSent = false;
    // Declared after `isSent`, so it is destroyed first and its deleter can still read both
    // `isSent` and `mail`. It covers every way out, including a task ended during the sending.
    const std::shared_ptr<void> keep(nullptr, [&](void*) {
        if (!isSent)
            Attempt("EmailReporter.Keep", [&] { Keep(mail); });
    });
    // Read only now, after the dialog, so a player who chose the dry run gets it for this very
    // letter. `isSent` is still false, and the guard writes the file.
    if (dryRun_)
        co_return;
    try {
        co_await engine::SendMail(server_, mail);
        isSent = true;
        Log::Info("EmailReporter.SendReport - Sent");
    } catch (const std::exception& error) {
        // As an error: an exception would ask for the next report.
        Log::Error(std::string("EmailReport.Send - Failed: ") + error.what());
    }
}

}  // namespace Tamsel::Reporting
