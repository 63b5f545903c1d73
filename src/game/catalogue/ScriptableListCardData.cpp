/*
 * Searches a deck from front to back, by identity to remove a card and by a condition to find one.
 */
#include "game/catalogue/ScriptableListCardData.h"

#include <algorithm>

#include "game/catalogue/CardData.h"

namespace Scrumble {

bool ScriptableListCardData::Remove(const CardData* card)
{
    // Compares addresses, so an equal copy of the record doesn't count. If the same record is
    // listed twice, only the first entry goes.
    const auto found = std::find_if(items_.begin(), items_.end(), [&](const auto& item) { return item.get() == card; });
    if (found == items_.end())
        return false;
    items_.erase(found);
    return true;
}

CardDataPtr ScriptableListCardData::Find(const std::function<bool(const CardData&)>& match) const
{
    // Each entry is dereferenced, so the list must hold no null.
    for (const CardDataPtr& card : items_)
        if (match(*card))
            return card;
    return nullptr;
}

}  // namespace Scrumble
