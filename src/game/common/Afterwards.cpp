#include "game/common/Afterwards.h"

#include "engine/tasks/Task.h"
#include "foundation/reporting/ReportingExtensions.h"
#include "game/common/GameEvents.h"

namespace Scrumble {

void Afterwards::Do(std::function<void()> answer)
{
    if (waiting_.empty())
        FinishWithFrame();
    waiting_.push_back(std::move(answer));
}

void Afterwards::Finish()
{
    // One by one: an answer may be an event itself, to which others answer in their turn.
    while (!waiting_.empty()) {
        const std::function<void()> answer = std::move(waiting_.front());
        waiting_.pop_front();
        Tamsel::Attempt("Afterwards", answer);
    }
}

Task<void> Afterwards::FinishWithFrame()
{
    const engine::CancelSource run = GameEvents::AbortGameplayToken();
    co_await engine::EndOfFrame();
    if (run.IsCancelled())
        ForgetAll();
    Finish();
}

}  // namespace Scrumble
