#pragma once

#include <algorithm>
#include <memory>
#include <mutex>
#include <vector>

namespace Tamsel {

/// A list that may change while it is walked: each walk sees the list as it was when the walk began. Made for lists
/// that are walked far more often than they change; every change copies the whole list.
template <class T>
class SafeList {
public:
    using Items = std::vector<T>;

    /// Keeps the items as they were alive for as long as somebody looks at them.
    class Snapshot {
    public:
        explicit Snapshot(std::shared_ptr<const Items> items) : items_(std::move(items)) {}
        auto begin() const { return items_->begin(); }
        auto end() const { return items_->end(); }
        std::size_t size() const { return items_->size(); }
        const T& operator[](std::size_t index) const { return items_->at(index); }

    private:
        std::shared_ptr<const Items> items_;
    };

    /// Walks a snapshot, so that the list itself can be put into a `for`.
    class Iterator {
    public:
        using value_type = T;
        using difference_type = std::ptrdiff_t;

        Iterator() = default;
        explicit Iterator(std::shared_ptr<const Items> items) : items_(std::move(items)) {}
        const T& operator*() const { return (*items_)[index_]; }
        Iterator& operator++()
        {
            ++index_;
            return *this;
        }
        void operator++(int) { ++index_; }
        bool operator==(std::default_sentinel_t) const { return index_ >= items_->size(); }

    private:
        std::shared_ptr<const Items> items_;
        std::size_t index_ = 0;
    };

    SafeList() = default;
    SafeList(const SafeList&) = delete;
    SafeList& operator=(const SafeList&) = delete;

    std::size_t Count() const { return Current()->size(); }
    T operator[](std::size_t index) const { return Current()->at(index); }
    Snapshot ToArray() const { return Snapshot(Current()); }
    Iterator begin() const { return Iterator(Current()); }
    std::default_sentinel_t end() const { return {}; }

    void Add(T item)
    {
        const std::scoped_lock lock(lock_);
        Items items = *Current();
        items.push_back(std::move(item));
        Publish(std::move(items));
    }
    /// The first one that is equal; false when there is none.
    bool Remove(const T& item)
    {
        const std::scoped_lock lock(lock_);
        const std::shared_ptr<const Items> old = Current();
        const auto found = std::find(old->begin(), old->end(), item);
        if (found == old->end())
            return false;
        Items rest(old->begin(), found);
        rest.insert(rest.end(), found + 1, old->end());
        Publish(std::move(rest));
        return true;
    }
    void Clear() { Assign({}); }
    /// Takes over exactly these.
    void Assign(Items items)
    {
        const std::scoped_lock lock(lock_);
        Publish(std::move(items));
    }
    /// The first one accepted, or an empty value.
    template <class Predicate>
    T Find(Predicate match) const
    {
        for (const T& item : *this)
            if (match(item))
                return item;
        return T();
    }

private:
    std::shared_ptr<const Items> Current() const { return std::atomic_load(&items_); }

    /// With the lock held.
    void Publish(Items items) { std::atomic_store(&items_, std::make_shared<const Items>(std::move(items))); }

    std::shared_ptr<const Items> items_ = std::make_shared<const Items>();
    std::mutex lock_;
};

}  // namespace Tamsel
