/*
 * Adds the step to the time of each dog passed in, answers with those that reach the limit and
 * remembers the others.
 */
#include "game/yard/DogTimers.h"

#include <algorithm>

#include "game/catalogue/Selection.h"
#include "game/yard/YardEntity.h"

namespace Scrumble {

Selection<Ref<YardEntity>> DogTimers::Step(const Selection<Ref<YardEntity>>& dogs, float seconds, float limit)
{
    std::vector<std::pair<Ref<YardEntity>, float>> timers;
    Selection<Ref<YardEntity>> due;
    for (const Ref<YardEntity>& dog : dogs) {
        const auto known = std::ranges::find(timers_, dog, &std::pair<Ref<YardEntity>, float>::first);
        const float time = known == timers_.end() ? seconds : known->second + seconds;
        if (time >= limit)
            due.push_back(dog);
        else
            timers.emplace_back(dog, time);
    }
    // Whoever was due or wasn't passed in is missing from the new list, and so starts from zero
    // next time.
    timers_ = std::move(timers);
    return due;
}

}  // namespace Scrumble
