#pragma once

#include <algorithm>

#include "engine/events/Event.h"

namespace Scrumble {

/// Something that others may do in place of its owner. They listen to it as to an event, and end in the same way:
///
///     Replacement<Pack&> OverridePackAction;                                // a member of whoever would do it
///     Listen(pack.OverridePackAction, &LittleLitter::OnPackTriggered);
///
/// Who came last does it, and the one before once that one has gone.
template <class... Args>
class Replacement : public engine::EventOf<void, Args...> {
public:
    /// False if nobody wants to.
    bool Act(Args... args)
    {
        if (!this->list_)
            return false;
        const auto& listeners = this->list_->listeners;
        const auto last =
            std::find_if(listeners.rbegin(), listeners.rend(), [](const auto& other) { return !other->IsSilent(); });
        if (last == listeners.rend())
            return false;
        const auto listener = *last;  // it may leave in the call
        static_cast<engine::detail::Listener<void, Args...>&>(*listener).call(args...);
        return true;
    }
};

}  // namespace Scrumble
