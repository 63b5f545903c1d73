#pragma once

#include <iterator>
#include <utility>
#include <vector>

#include "foundation/references/SerInt.h"

namespace Tamsel {

/// A list of objects that implement a contract. Places may be empty: they count, and a walk leaves them out.
template <class T>
class SerList {
public:
    SerList() = default;
    SerList(std::initializer_list<SerInt<T>> items) : items(items) {}

    std::vector<SerInt<T>> items;

    int Count() const { return static_cast<int>(items.size()); }
    /// Null for an empty place; throws `std::out_of_range` outside the list.
    T* operator[](int index) const { return items.at(static_cast<std::size_t>(index)).Value(); }
    void Set(int index, SerInt<T> item) { items.at(static_cast<std::size_t>(index)) = std::move(item); }

    void Add(SerInt<T> item) { items.push_back(std::move(item)); }
    void Insert(int index, SerInt<T> item)
    {
        if (index != Count())
            (void)items.at(static_cast<std::size_t>(index));
        items.insert(items.begin() + index, std::move(item));
    }
    void RemoveAt(int index)
    {
        (void)items.at(static_cast<std::size_t>(index));
        items.erase(items.begin() + index);
    }
    void Clear() { items.clear(); }

    /// The very same object, not an equal one; -1 when it isn't there.
    int IndexOf(const T* item) const
    {
        for (int i = 0; i < Count(); ++i)
            if ((*this)[i] == item)
                return i;
        return -1;
    }
    bool Contains(const T* item) const { return IndexOf(item) >= 0; }
    bool Remove(const T* item)
    {
        const int index = IndexOf(item);
        if (index >= 0)
            RemoveAt(index);
        return index >= 0;
    }

    /// `match` is given null for an empty place.
    template <class Predicate>
    T* Find(Predicate match) const
    {
        for (const SerInt<T>& item : items)
            if (T* value = item.Value(); match(value))
                return value;
        return nullptr;
    }
    template <class Predicate>
    std::vector<T*> FindAll(Predicate match) const
    {
        std::vector<T*> found;
        for (const SerInt<T>& item : items)
            if (T* value = item.Value(); match(value))
                found.push_back(value);
        return found;
    }
    /// With null for every empty place.
    std::vector<T*> ToArray() const
    {
        return FindAll([](const T*) { return true; });
    }

    /// Gives a reference to each object, and copes with a list that changes meanwhile.
    class Iterator {
    public:
        explicit Iterator(const SerList& list) : list_(&list) { SkipEmpty(); }
        T& operator*() const { return *(*list_)[index_]; }
        Iterator& operator++()
        {
            ++index_;
            SkipEmpty();
            return *this;
        }
        bool operator==(std::default_sentinel_t) const { return index_ >= list_->Count(); }

    private:
        void SkipEmpty()
        {
            while (index_ < list_->Count() && !(*list_)[index_])
                ++index_;
        }
        const SerList* list_;
        int index_ = 0;
    };
    Iterator begin() const { return Iterator(*this); }
    std::default_sentinel_t end() const { return {}; }
};

}  // namespace Tamsel
