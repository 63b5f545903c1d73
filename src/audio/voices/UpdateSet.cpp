/*
 * Holds those who want one kind of update and calls a given method on each of them. Joining and
 * leaving are only queued, and the queue is applied before the next walk, so neither disturbs the
 * loop that is running.
 */
#include "audio/voices/UpdateSet.h"

#include <algorithm>

#include "engine/base/Log.h"

namespace Sonwick {

void UpdateSet::Add(const Member& member)
{
    changes_.push_back({member, true});
}

void UpdateSet::Remove(const IAudioBehaviour& member)
{
    // Only compared by its address, so nobody needs to own it.
    changes_.push_back({Member(Member(), const_cast<IAudioBehaviour*>(&member)), false});
}

bool UpdateSet::Contains(const IAudioBehaviour& member) const
{
    // Who has joined since the last walk is not found yet.
    return std::ranges::any_of(members_, [&](const Member& one) { return one.get() == &member; });
}

void UpdateSet::ApplyChanges()
{
    // Taken in order: joining and then leaving keeps one out, and joining twice makes only one
    // entry.
    for (Change& change : changes_) {
        const auto found = std::ranges::find(members_, change.member.get(), &Member::get);
        if (change.joins && found == members_.end())
            members_.push_back(std::move(change.member));
        else if (!change.joins && found != members_.end())
            members_.erase(found);
    }
    changes_.clear();
}

void UpdateSet::Call(IAudioBehaviour& member, void (IAudioBehaviour::*update)(float), float seconds)
{
    try {
        (member.*update)(seconds);
    } catch (...) {
        engine::Log::CurrentException("An update of the audio engine");
    }
}

void UpdateSet::Update(void (IAudioBehaviour::*update)(float), float seconds)
{
    ApplyChanges();
    for (const Member& member : members_)
        Call(*member, update, seconds);
}

void UpdateSet::Clear()
{
    members_.clear();
    changes_.clear();
}

}  // namespace Sonwick
