/*
 * Lends out items and takes them back, keeping only the idle ones in a list used as a stack. `Get`
 * pops from the end or calls the create function, and `Release` pushes back or, when the pool is
 * full, destroys. Lent items are not stored but only counted: `countAll_` covers idle and lent
 * ones together, so whatever changes the list from outside this cycle must adjust it too. The
 * callbacks are optional, except the one that creates.
 */
#pragma once

#include <algorithm>
#include <functional>
#include <stdexcept>
#include <utility>
#include <vector>

namespace Tamsel::Pooling {

template <class T>
class IObjectPool {
public:
    virtual ~IObjectPool() = default;
    virtual T Get() = 0;
    virtual void Release(T item) = 0;
    virtual void Clear() = 0;
    virtual int CountInactive() const = 0;
};

/// Keeps things that are made often for the next time. T is a pointer of some kind; with `engine::Ref`, those that have
/// gone meanwhile are passed over.
template <class T>
class ObjectPool final : public IObjectPool<T> {
public:
    using Action = std::function<void(T&)>;

    explicit ObjectPool(std::function<T()> createFunc, Action actionOnGet = {}, Action actionOnRelease = {},
                        Action actionOnDestroy = {}, bool collectionCheck = true, int defaultCapacity = 10,
                        int maxSize = 10000)
        : create_(std::move(createFunc)),
          onGet_(std::move(actionOnGet)),
          onRelease_(std::move(actionOnRelease)),
          onDestroy_(std::move(actionOnDestroy)),
          collectionCheck_(collectionCheck),
          maxSize_(maxSize)
    {
        if (!create_)
            throw std::invalid_argument("createFunc");
        if (maxSize <= 0)
            throw std::invalid_argument("Max Size must be greater than 0");
        // Only reserves memory and makes no items; a negative capacity counts as 0.
        idle_.reserve(static_cast<std::size_t>(std::max(defaultCapacity, 0)));
    }

    /// The one given back last, or a new one.
    T Get() override
    {
        // Items that have gone are dropped from the end until a living one is on top or the list
        // is empty. They leave the total as well, since nobody will give them back.
        while (!idle_.empty() && !idle_.back()) {
            idle_.pop_back();
            --countAll_;
        }
        T item{};
        if (idle_.empty()) {
            item = create_();
            // Counted only after creation, so a create function that throws leaves the total as it
            // was.
            ++countAll_;
        } else {
            item = std::move(idle_.back());
            idle_.pop_back();
        }
        Call(onGet_, item);
        return item;
    }

    void Release(T item) override
    {
        // Checked before the callback, so a second release throws without running it again. The
        // search walks the whole idle list, a cost that `collectionCheck` can switch off.
        if (collectionCheck_ && Contains(item))
            throw std::logic_error("Trying to release an object that has already been released to the pool.");
        Call(onRelease_, item);
        // With a maximum of 2 and two idle items, a third one still gets its release callback,
        // then leaves the total and is destroyed instead of stored.
        if (CountInactive() < maxSize_) {
            idle_.push_back(std::move(item));
        } else {
            --countAll_;
            Call(onDestroy_, item);
        }
    }

    /// Puts an item that was made elsewhere into the pool.
    void Add(T item)
    {
        // Adding an idle item twice changes nothing. A new one enters without the release callback
        // and without regard to `maxSize_`.
        if (Contains(item))
            return;
        idle_.push_back(std::move(item));
        ++countAll_;
    }
    /// Takes an idle item out for good.
    bool Remove(const T& item)
    {
        const auto found = std::find(idle_.begin(), idle_.end(), item);
        if (found == idle_.end())
            return false;
        // No callback runs here; the item is the caller's concern from now on.
        idle_.erase(found);
        --countAll_;
        return true;
    }

    void Clear() override
    {
        // The list is emptied before the callbacks run, so one that calls back into the pool can't
        // disturb the loop.
        std::vector<T> idle = std::exchange(idle_, {});
        countAll_ = 0;
        for (T& item : idle)
            if (item)
                Call(onDestroy_, item);
    }

    int CountInactive() const override { return static_cast<int>(idle_.size()); }
    int CountAll() const { return countAll_; }
    int CountActive() const { return countAll_ - CountInactive(); }

private:
    bool Contains(const T& item) const { return std::find(idle_.begin(), idle_.end(), item) != idle_.end(); }
    static void Call(const Action& action, T& item)
    {
        if (action)
            action(item);
    }

    std::function<T()> create_;
    Action onGet_, onRelease_, onDestroy_;
    bool collectionCheck_;
    int maxSize_;
    int countAll_ = 0;
    std::vector<T> idle_;
};

}  // namespace Tamsel::Pooling
