#pragma once

#include <functional>
#include <utility>
#include <vector>

#include "game/Engine.h"

namespace Scrumble {

/// Several rules answer to one event, and each should find the dogs as the others make them. So whoever changes a dog
/// answers at once, and whoever needs it as it will be waits until all have heard the event:
///
///     Afterwards::Do(Afterwards::ToTake, [dog] { ... });
///
/// It is done at the end of this very frame, or sooner if the run is saved before that, so no save lacks it. What makes
/// the dog that comes out of a merge (`ToGive`) is done with the merge: it may merge again in the next step.
class Afterwards {
public:
    /// Who waits for whom. Those with the same purpose keep their order.
    enum Turn { ToGive, ToPromote, ToCopy, ToTake, AtLast };

    static void Do(Turn turn, std::function<void()> answer);
    /// All that still waits up to that turn, now.
    static void Finish(Turn last = AtLast);
    /// Those of the last run.
    static void ForgetAll() { waiting_.clear(); }

private:
    static Task<void> FinishWithFrame();
    static inline std::vector<std::pair<Turn, std::function<void()>>> waiting_;  ///< by turn
};

}  // namespace Scrumble
