#pragma once

#include <deque>
#include <functional>

#include "game/Engine.h"

namespace Scrumble {

/// Several rules answer to one event, one after the other. What has to wait until all have answered is done here, in
/// the order in which it was asked for:
///
///     Afterwards::Do([dog] { ... });
///
/// That is at the end of this very frame, or sooner if the run is saved before that, so no save lacks it.
class Afterwards {
public:
    static void Do(std::function<void()> answer);
    /// All that still waits, now.
    static void Finish();
    /// That of the last run.
    static void ForgetAll() { waiting_.clear(); }

private:
    static Task<void> FinishWithFrame();
    static inline std::deque<std::function<void()>> waiting_;
};

}  // namespace Scrumble
