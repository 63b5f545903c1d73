#pragma once

#include <memory>

#include "engine/tasks/Task.h"
#include "foundation/Events.h"

namespace Tamsel {

/// A bus whose next event of a kind can be awaited:
///
///     const auto merge = co_await bus.AwaitEvent<MergeEvent>();
class IEventAsyncManager : public IEventManager {
public:
    /// A copy of it, as the listeners before have left it.
    template <class E>
    engine::Task<E> AwaitEvent()
    {
        engine::Completion<E> next;
        struct Listening {
            engine::Subscription subscription;
            ~Listening() { subscription.End(); }
        } listening{AddListener<E>([next](E& event) mutable {
            next.Set(event);
            return ListenerResponse::Continue;
        })};
        co_return co_await next.GetTask();
    }
};

}  // namespace Tamsel
