#pragma once

#include <algorithm>
#include <memory>
#include <string>
#include <typeindex>
#include <utility>
#include <vector>

#include "engine/assets/Asset.h"

namespace Tamsel {

/// A list that can make items of its own kind.
class IScriptableList {
public:
    virtual ~IScriptableList() = default;
    /// Null unless a derived list knows the class.
    virtual std::shared_ptr<engine::Asset> CreateObject(engine::Asset& list, std::type_index type) = 0;
};

/// An asset that is a list.
template <class T>
class ScriptableList : public engine::Asset, public IScriptableList {
public:
    explicit ScriptableList(std::string name = {}) { SetName(std::move(name)); }

    std::vector<T> items;

    int Count() const { return static_cast<int>(items.size()); }
    std::shared_ptr<engine::Asset> CreateObject(engine::Asset&, std::type_index) override { return nullptr; }
    void Add(T item) { items.push_back(std::move(item)); }
    bool Contains(const T& item) const { return IndexOf(item) >= 0; }
    int IndexOf(const T& item) const
    {
        return FindIndexOf([&](const T& other) { return other == item; });
    }
    bool Remove(const T& item)
    {
        const int index = IndexOf(item);
        if (index >= 0)
            items.erase(items.begin() + index);
        return index >= 0;
    }
    /// An empty value when nothing is accepted.
    template <class Predicate>
    T Find(Predicate match) const
    {
        const int index = FindIndexOf(match);
        return index >= 0 ? items[static_cast<std::size_t>(index)] : T();
    }
    template <class Predicate>
    int FindIndexOf(Predicate match) const
    {
        const auto found = std::find_if(items.begin(), items.end(), match);
        return found == items.end() ? -1 : static_cast<int>(found - items.begin());
    }
};

}  // namespace Tamsel
