#pragma once

#include <functional>
#include <utility>
#include <vector>

#include "game/Engine.h"

namespace Scrumble {

/// Several rules answer to one event, one after the other. Some have to wait until all have heard it:
///
///     Afterwards::Do(Afterwards::ToTake, [dog] { ... });
///
/// It is done at the end of this very frame, or sooner if the run is saved before that, so no save lacks it.
class Afterwards {
public:
    /// Who waits for whom. Those with the same purpose keep their order.
    enum Turn { ToGive, ToPromote, ToCopy, ToTake, AtLast };

    static void Do(Turn turn, std::function<void()> answer);
    /// All that still waits, now.
    static void Finish();
    /// Those of the last run.
    static void ForgetAll() { waiting_.clear(); }

private:
    static Task<void> FinishWithFrame();
    static inline std::vector<std::pair<Turn, std::function<void()>>> waiting_;  ///< by turn
};

}  // namespace Scrumble
