/*
 * Maps a weight to the name, key or index of one of the four levels that can be drawn, and an
 * index back to its level. ToString, LocalisedKey and ToIndex rely on LevelOf, which tries the
 * results of ByIndex, so kNames, kKeys and the cases of ByIndex must keep the same order.
 */
#include "foundation/chance/Rarity.h"

#include <fmt/core.h>

namespace Tamsel {

namespace {
constexpr const char* kNames[] = {"Common", "Uncommon", "Rare", "Legendary"};
constexpr const char* kKeys[] = {"rarity.common", "rarity.uncommon", "rarity.rare", "rarity.legendary"};

/// -1 for what can't be drawn.
int LevelOf(Rarity rarity)
{
    // Compared as plain floats: a weight of 24 is Uncommon and gives 1, while 0 and 100 match no
    // level.
    for (int i = 0; i < 4; ++i)
        if (rarity == Rarity::ByIndex(i))
            return i;
    return -1;
}
}  // namespace

const std::map<std::string, Rarity, std::less<>>& Rarity::Defined()
{
    // Special and Locked have equal weights, so only their names differ here.
    static const std::map<std::string, Rarity, std::less<>> levels{
        {"Common", Common},   {"Uncommon", Uncommon}, {"Rare", Rare}, {"Legendary", Legendary},
        {"Special", Special}, {"Locked", Locked},     {"Custom", 0},
    };
    return levels;
}

std::string Rarity::ToString() const
{
    const int level = LevelOf(*this);
    return level >= 0 ? kNames[level] : fmt::format("{}", value);
}

std::string Rarity::LocalisedKey() const
{
    const int level = LevelOf(*this);
    return level >= 0 ? kKeys[level] : ToString();
}

int Rarity::ToIndex() const
{
    const int level = LevelOf(*this);
    return level >= 0 ? level : 0;
}

Rarity Rarity::ByIndex(int index)
{
    switch (index) {
        case 0:
            return Common;
        case 1:
            return Uncommon;
        case 2:
            return Rare;
        case 3:
            return Legendary;
        default:
            return Locked;
    }
}

}  // namespace Tamsel
