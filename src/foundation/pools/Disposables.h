#pragma once

#include <algorithm>
#include <cmath>
#include <limits>
#include <vector>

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

template <class T>
class IDisposableManager {
public:
    virtual ~IDisposableManager() = default;
    virtual std::vector<T*>& Active() = 0;
    virtual std::vector<T*>& RemoveQueue() = 0;  ///< those that the last sweep disposed
};

class DisposableExtensions {
public:
    /// Disposes and drops those that ask for it.
    template <class T>
    static void UpdateRemovables(IDisposableManager<T>& manager)
    {
        std::vector<T*>& queue = manager.RemoveQueue();
        queue.clear();
        std::copy_if(manager.Active().begin(), manager.Active().end(), std::back_inserter(queue),
                     [](const T* item) { return item->QueueForDispose(); });
        for (std::size_t i = 0; i < queue.size(); ++i) {
            T* item = queue[i];
            // Dropped first: a disposed one may be gone.
            std::vector<T*>& active = manager.Active();
            if (const auto found = std::find(active.begin(), active.end(), item); found != active.end())
                active.erase(found);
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
