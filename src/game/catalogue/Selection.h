#pragma once

#include <algorithm>
#include <string_view>
#include <vector>

#include "game/catalogue/Constants.h"
#include "game/common/Locator.h"

namespace Scrumble {

/// Some of the dogs or cards there are, in their order. Each word narrows it down:
///
///     for (const Ref<YardEntity>& dog : Dogs().With("Sleepy").Sized(1, 9)) ...
///     if (const CardDataPtr card = DrawAndDiscard().Dogs().Without("Timid").Random()) ...
///
/// The same words choose among bodies of the yard (`Ref<YardEntity>`), cards of the hand (`Ref<Card>`) and records
/// (`CardDataPtr`). What it names may go away while it is walked.
template <class Pointer>
class Selection : public std::vector<Pointer> {
public:
    using std::vector<Pointer>::vector;
    Selection() = default;
    explicit Selection(const std::vector<Pointer>& all)
    {
        for (const Pointer& one : all)
            if (one)
                this->push_back(one);
    }

    template <class Predicate>
    Selection Where(const Predicate& fits) const
    {
        Selection some;
        for (const Pointer& one : *this)
            if (one && fits(*one))
                some.push_back(one);
        return some;
    }
    Selection Dogs() const
    {
        return Where([](const auto& one) { return IsDog(&one); });
    }
    Selection With(std::string_view trait) const
    {
        return Where([&](const auto& one) { return one.HasTrait(trait); });
    }
    Selection Without(std::string_view trait) const
    {
        return Where([&](const auto& one) { return !one.HasTrait(trait); });
    }
    Selection Sized(int from, int to) const
    {
        return Where([&](const auto& one) { return one.Size() >= from && one.Size() <= to; });
    }
    Selection Sized(int size) const { return Sized(size, size); }

    /// The smallest first; those of one size stay in their order.
    Selection SmallestFirst() const
    {
        Selection sorted;
        for (const Pointer& one : *this)
            sorted.insert(std::ranges::upper_bound(sorted, one->Size(), {}, [](const auto& o) { return o->Size(); }),
                          one);
        return sorted;
    }
    Selection First(std::size_t count) const
    {
        return Selection(this->begin(), this->begin() + std::ptrdiff_t(std::min(count, this->size())));
    }
    /// Those of one size together, in the order in which the sizes come first.
    std::vector<Selection> BySize() const
    {
        std::vector<Selection> groups;
        for (const Pointer& one : *this) {
            const auto group =
                std::ranges::find_if(groups, [&](const auto& other) { return other[0]->Size() == one->Size(); });
            (group == groups.end() ? groups.emplace_back() : *group).push_back(one);
        }
        return groups;
    }

    /// By the run's own chance. Null, and no draw, if there is none.
    Pointer Random() const { return Instance().RandomItem(*this); }
    /// So many different ones, or all there are, with one draw for each.
    Selection Random(std::size_t count) const
    {
        Selection left = *this, chosen;
        while (chosen.size() < count && !left.empty()) {
            const auto index = left.begin() + Instance().RandomInt(0, int(left.size()));
            chosen.push_back(*index);
            left.erase(index);
        }
        return chosen;
    }
};

}  // namespace Scrumble
