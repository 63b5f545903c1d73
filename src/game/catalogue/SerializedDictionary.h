/*
 * Keeps a map in memory and describes it to the serializer as separate key and value lists.
 * Reading delivers the lists one at a time, so each arrival stores its list and rebuilds the map
 * from both.
 */
#pragma once

#include <algorithm>
#include <map>
#include <vector>

#include "engine/json/Fields.h"

namespace Scrumble {

/// A map that files hold as two lists of equal length.
template <class K, class V>
class SerializedDictionary {
public:
    std::map<K, V> dictionary;

    void Describe(engine::Fields& f)
    {
        f(
            "m_Keys", [&] { return Column<K>([](const auto& entry) { return entry.first; }); },
            [&](std::vector<K> keys) { keys_ = std::move(keys), Join(); }, engine::Fields::Replace);
        f(
            "m_Values", [&] { return Column<V>([](const auto& entry) { return entry.second; }); },
            [&](std::vector<V> values) { values_ = std::move(values), Join(); }, engine::Fields::Replace);
    }

private:
    template <class T, class Part>
    std::vector<T> Column(Part part) const
    {
        // Keys and values are both collected in the map's own order, so equal positions belong
        // together.
        std::vector<T> column;
        for (const auto& entry : dictionary)
            column.push_back(part(entry));
        return column;
    }
    void Join()
    {
        dictionary.clear();
        // While only one list has arrived, the shorter length is 0 and the map stays empty.
        // Entries are copied, since a later Join needs the lists again. Of equal keys, the first
        // one wins.
        for (std::size_t i = 0; i < std::min(keys_.size(), values_.size()); ++i)
            dictionary.emplace(keys_[i], values_[i]);
    }

    std::vector<K> keys_;  // while a file is read
    std::vector<V> values_;
};

}  // namespace Scrumble
