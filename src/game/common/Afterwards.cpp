#include "game/common/Afterwards.h"

#include <algorithm>

#include "engine/tasks/Task.h"
#include "foundation/reporting/ReportingExtensions.h"
#include "game/common/GameEvents.h"

namespace Scrumble {

void Afterwards::Do(Turn turn, std::function<void()> answer)
{
    if (waiting_.empty())
        FinishWithFrame();
    const auto next = std::ranges::upper_bound(waiting_, turn, {}, [](const auto& one) { return one.first; });
    waiting_.emplace(next, turn, std::move(answer));
}

void Afterwards::Finish()
{
    // One by one: an answer may be an event itself, to which others answer in their turn.
    while (!waiting_.empty()) {
        const std::function<void()> answer = std::move(waiting_.front().second);
        waiting_.erase(waiting_.begin());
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
