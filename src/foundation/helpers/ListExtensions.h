#pragma once

#include <algorithm>
#include <functional>
#include <limits>
#include <ranges>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/Random.h"

namespace Tamsel {

/// Small operations on lists. Where a `random` can be given, anything with `Next(count)` will do; without one the
/// choice is free, and another one when a saved run goes on.
class ListExtensions {
public:
    /// Every item moves to another place, so two are always swapped.
    template <class List>
    static void Shuffle(List& list)
    {
        for (int n = static_cast<int>(std::size(list)) - 1; n > 0; --n) {
            const int k = engine::Sparkle::RandomInt(0, n);
            std::swap(list[static_cast<std::size_t>(n)], list[static_cast<std::size_t>(k)]);
        }
    }

    /// An empty value for an empty list, without a draw.
    template <class List>
    static auto Random(const List& list) -> std::ranges::range_value_t<List>
    {
        return std::empty(list) ? std::ranges::range_value_t<List>()
                                : At(list, engine::Sparkle::RandomInt(0, static_cast<int>(std::size(list))));
    }
    template <class List, class Generator>
    static auto Random(const List& list, Generator& random) -> std::ranges::range_value_t<List>
    {
        return std::empty(list) ? std::ranges::range_value_t<List>()
                                : At(list, static_cast<int>(random.Next(static_cast<int>(std::size(list)))));
    }
    template <class Map>
    static auto RandomKey(const Map& map) -> typename Map::key_type
    {
        return Random(map).first;
    }
    template <class Map>
    static auto RandomValue(const Map& map) -> typename Map::mapped_type
    {
        return Random(map).second;
    }

    /// Pages of at most `maxCount` items; always one at least.
    template <class T>
    static std::vector<std::vector<T>> SplitList(const std::vector<T>& source, int maxCount)
    {
        if (maxCount <= 0 || source.size() <= static_cast<std::size_t>(maxCount))
            return {source};
        std::vector<std::vector<T>> pages;
        for (std::size_t i = 0; i < source.size(); i += static_cast<std::size_t>(maxCount))
            pages.emplace_back(source.begin() + std::ptrdiff_t(i),
                               source.begin() + std::ptrdiff_t(std::min(i + std::size_t(maxCount), source.size())));
        return pages;
    }

    /// So many steps further, round and round. The list must not be empty.
    template <class List>
    static decltype(auto) Next(List& list, int index, int direction)
    {
        const int count = static_cast<int>(std::size(list));
        return list.at(static_cast<std::size_t>(((index + direction) % count + count) % count));
    }

    /// The nearest of some components; an empty value when there is none.
    template <class List>
    static auto Closest(const List& items, engine::Vector3 position) -> std::ranges::range_value_t<List>
    {
        std::ranges::range_value_t<List> closest{};
        float best = std::numeric_limits<float>::infinity();
        for (const auto& item : items) {
            if (!item)
                continue;
            const float distance = (item->Object().Position() - position).LengthSquared();
            if (distance < best) {
                best = distance;
                closest = item;
            }
        }
        return closest;
    }

    template <class A, class B>
    static bool HasOverlap(const A& listA, const B& listB)
    {
        return std::ranges::any_of(
            listA, [&](const auto& item) { return std::ranges::find(listB, item) != std::ranges::end(listB); });
    }

    /// As people sort: "item2" before "item10".
    static std::vector<std::string> AlphanumericSort(const std::vector<std::string>& texts)
    {
        return SortBy(texts, [](const std::string& text) { return AlphanumericKey(text); });
    }
    /// Things with a name, by that name.
    template <class List>
    requires requires(const List& list) { (*std::begin(list))->Name(); }
    static List AlphanumericSort(const List& objects)
    {
        return SortBy(objects, [](const auto& object) { return AlphanumericKey(object->Name()); });
    }

private:
    static std::string AlphanumericKey(std::string_view text);
    template <class List, class Key>
    static List SortBy(const List& list, Key key)
    {
        std::vector<std::pair<std::string, std::size_t>> order;
        for (const auto& item : list)
            order.emplace_back(key(item), order.size());
        std::sort(order.begin(), order.end());
        List sorted;
        for (const auto& place : order)
            sorted.push_back(list[place.second]);
        return sorted;
    }
    template <class List>
    static auto At(const List& list, int index) -> std::ranges::range_value_t<List>
    {
        return *std::next(std::begin(list), index);
    }
};

}  // namespace Tamsel
