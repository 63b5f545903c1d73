#pragma once

#include <ranges>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/base/TypeName.h"
#include "foundation/chance/RandomSource.h"
#include "foundation/chance/Rarity.h"

namespace Tamsel {

/// Something with a `Rarity()`, or a pointer to it, and no bare weight.
template <class T>
concept WithRarity = !std::is_arithmetic_v<T> && !std::is_same_v<T, Rarity>;

/// Picks by weight. Every pick takes exactly one draw, whatever it is given.
class WeightedItemExtensions {
public:
    /// The generator behind the picks, which the run gives a seed.
    static RandomSource& Random();
    static void SetRandom(RandomSource random) { Random() = random; }

    /// The position of the chosen weight; -1 when there are none.
    static int SelectItemByRarity(std::span<const float> weights);
    static int SelectItemByRarity(std::initializer_list<float> weights)
    {
        return SelectItemByRarity(std::span<const float>(weights.begin(), weights.size()));
    }
    static int SelectItemByRarity(std::span<const Rarity> weights);
    static int SelectItemByRarity(const std::vector<float>& weights)
    {
        return SelectItemByRarity(std::span<const float>(weights));
    }
    static int SelectItemByRarity(const std::vector<Rarity>& weights)
    {
        return SelectItemByRarity(std::span<const Rarity>(weights));
    }

    /// The chosen one of some items with a `Rarity()`, or of pointers to them. At least one is needed.
    template <std::ranges::forward_range Items>
        requires WithRarity<std::ranges::range_value_t<Items>>
    static auto SelectItemByRarity(const Items& items, bool log = false) -> std::ranges::range_value_t<Items>
    {
        std::vector<float> weights;
        for (const auto& item : items) {
            weights.push_back(RarityOf(item));
            if (log)
                LogWeight(TextOf(item), weights.back());
        }
        const int chosen = SelectItemByRarity(weights);
        if (weights.empty())
            throw std::out_of_range("SelectItemByRarity: there is nothing to choose from");
        return *std::ranges::next(std::ranges::begin(items), chosen < 0 ? 0 : chosen);
    }

    /// The first of those with the highest priority. One above 0 is needed.
    template <std::ranges::forward_range Items>
    static auto SelectPriorityItem(const Items& items) -> std::ranges::range_value_t<Items>
    {
        float highest = 0;
        auto best = std::ranges::end(items);
        for (auto item = std::ranges::begin(items); item != std::ranges::end(items); ++item) {
            if (const float priority = PriorityOf(*item); priority > highest) {
                highest = priority;
                best = item;
            }
        }
        if (best == std::ranges::end(items))
            throw std::out_of_range("SelectPriorityItem: nothing has a priority above 0");
        return *best;
    }

    /// Whether `a` wins against `b`, each with a chance according to its weight.
    static bool CompareRarity(float a, float b = 100);
    static bool CompareRarity(const IRarityItem& a, const IRarityItem& b)
    {
        return CompareRarity(a.Rarity(), b.Rarity());
    }

private:
    template <class T>
    static float RarityOf(const T& item)
    {
        if constexpr (requires { item->Rarity(); })
            return item->Rarity();
        else
            return item.Rarity();
    }
    template <class T>
    static float PriorityOf(const T& item)
    {
        if constexpr (requires { item->Priority(); })
            return item->Priority();
        else
            return item.Priority();
    }
    template <class T>
    static std::string TextOf(const T& item)
    {
        if constexpr (requires { item->ToString(); })
            return item->ToString();
        else if constexpr (requires { item.ToString(); })
            return item.ToString();
        else
            return engine::TypeName(typeid(T));
    }
    static void LogWeight(std::string_view item, float weight);
};

/// Gives any value a weight.
template <class T>
class RarityItem : public IRarityItem, public IRequest<T> {
public:
    RarityItem() = default;
    explicit RarityItem(T value, float rarity = 1) : value(std::move(value)), rarity(rarity) {}
    Tamsel::Rarity Rarity() const override { return rarity; }
    T Request() const override { return value; }

    T value{};
    float rarity = 1;
};

/// Gives any value a priority.
template <class T>
class PriorityItem : public IPriorityItem, public IRequest<T> {
public:
    PriorityItem() = default;
    explicit PriorityItem(T value, float priority = 1) : value(std::move(value)), priority(priority) {}
    float Priority() const override { return priority; }
    T Request() const override { return value; }

    T value{};
    float priority = 1;
};

}  // namespace Tamsel
