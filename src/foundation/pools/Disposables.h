#pragma once

#include <algorithm>
#include <cmath>
#include <limits>
#include <vector>

#include "foundation/references/SerInt.h"

namespace Tamsel {

class IDisposable {
public:
    virtual ~IDisposable() = default;
    virtual void Dispose() = 0;
};

/// Disposed by its manager once it asks for it.
class IManagedDisposable : public virtual IDisposable {
public:
    virtual bool QueueForDispose() const = 0;
};

class IDuration {
public:
    virtual ~IDuration() = default;
    virtual float Duration() const = 0;  ///< seconds left
};

class IDurationSet : public virtual IDuration {
public:
    virtual void SetDuration(float seconds) = 0;
};

/// Ends when its time is up. With a duration of -1 it lives until somebody ends it.
class IManagedDisposableDuration : public virtual IDuration, public virtual IManagedDisposable {
public:
    bool QueueForDispose() const override
    {
        const float seconds = Duration();
        const float tolerance =
            std::max(1e-6f * std::max(std::abs(seconds), 1.0f), 8 * std::numeric_limits<float>::denorm_min());
        return std::abs(-1 - seconds) >= tolerance && seconds <= 0;
    }
};

class ILinkedDisposable {
public:
    virtual ~ILinkedDisposable() = default;
    virtual void LinkDisposable(IDisposable& child) = 0;
};

/// Some of what it manages are components, which can go at any moment; others are plain objects that it keeps alive.
template <class T>
class IDisposableManager {
public:
    virtual ~IDisposableManager() = default;
    virtual std::vector<SerInt<T>>& Active() = 0;
    virtual std::vector<SerInt<T>>& RemoveQueue() = 0;  ///< those that the last sweep disposed
};

class DisposableExtensions {
public:
    /// Disposes and drops those that ask for it, and drops those that have gone by themselves.
    template <class T>
    static void UpdateRemovables(IDisposableManager<T>& manager)
    {
        std::vector<SerInt<T>>& queue = manager.RemoveQueue();
        queue.clear();
        std::erase_if(manager.Active(), [](const SerInt<T>& item) { return !item; });
        std::copy_if(manager.Active().begin(), manager.Active().end(), std::back_inserter(queue),
                     [](const SerInt<T>& item) { return item->QueueForDispose(); });
        for (std::size_t i = 0; i < queue.size(); ++i) {
            const SerInt<T> item = queue[i];
            std::erase_if(manager.Active(), [&](const SerInt<T>& other) { return other.Value() == item.Value(); });
            if (item)
                item->Dispose();
        }
    }
    /// An object that isn't queued takes its first `Dispose` as the wish to be, and only the next one ends it.
    static void ForceDispose(IManagedDisposable& object)
    {
        if (!object.QueueForDispose())
            object.Dispose();
        object.Dispose();
    }
};

}  // namespace Tamsel
