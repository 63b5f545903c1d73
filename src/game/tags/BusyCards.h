#pragma once

#include <algorithm>
#include <utility>
#include <vector>

#include "game/cards/Card.h"

namespace Scrumble {

/// Cards that a tag has sent on their way. They stay in the hand for a moment, but no longer count there.
class BusyCards {
public:
    void Add(Card& card, float seconds) { cards_.emplace_back(&card, seconds); }
    void Pass(float seconds)
    {
        std::erase_if(cards_, [&](auto& one) { return !one.first || (one.second -= seconds) <= 0; });
    }
    bool Has(const Card& card) const
    {
        return std::ranges::any_of(cards_, [&](const auto& one) { return one.first.Get() == &card; });
    }

private:
    std::vector<std::pair<Ref<Card>, float>> cards_;  // with the seconds that are left
};

}  // namespace Scrumble
