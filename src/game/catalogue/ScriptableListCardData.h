#pragma once

#include <functional>
#include <vector>

#include "game/catalogue/ICardEntity.h"

namespace Scrumble {

/// The cards of a deck.
class ScriptableListCardData {
public:
    std::vector<CardDataPtr>& Items() { return items_; }
    const std::vector<CardDataPtr>& Items() const { return items_; }

    int Count() const { return static_cast<int>(items_.size()); }
    bool IsEmpty() const { return items_.empty(); }
    const CardDataPtr& operator[](std::size_t index) const { return items_[index]; }
    auto begin() const { return items_.begin(); }
    auto end() const { return items_.end(); }

    void Add(CardDataPtr card) { items_.push_back(std::move(card)); }
    /// This very record; false if it isn't there.
    bool Remove(const CardData* card);
    void Clear() { items_.clear(); }
    /// The first one accepted, or null.
    CardDataPtr Find(const std::function<bool(const CardData&)>& match) const;

private:
    std::vector<CardDataPtr> items_;
};

}  // namespace Scrumble
