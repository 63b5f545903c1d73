#pragma once

#include <utility>
#include <vector>

#include "game/Engine.h"

namespace Scrumble {

class YardEntity;
template <class Pointer>
class Selection;

/// For how long a dog has been as it is, without a break. Tell it in every step who is:
///
///     for (const Ref<YardEntity>& dog : timid_.Step(Dogs().With("Timid"), seconds, 5)) ...
///
/// That walks those who have been timid for 5 seconds; for them it begins anew.
class DogTimers {
public:
    Selection<Ref<YardEntity>> Step(const Selection<Ref<YardEntity>>& dogs, float seconds, float limit);

private:
    std::vector<std::pair<Ref<YardEntity>, float>> timers_;
};

}  // namespace Scrumble
