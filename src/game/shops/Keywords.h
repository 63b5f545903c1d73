#pragma once

#include <string>
#include <vector>

#include "game/Engine.h"

namespace Scrumble {

class Card;
class CardComponentData;
class Player;

/// What a run is about. For whoever offers something that suits it.
class Keywords {
public:
    /// The most common trait of the deck, more often the more cards have it, or a keyword of what hangs or lies in this
    /// row. Empty if there are none.
    static std::string Choose(const Player& player, const std::vector<Ref<Card>>& row);
    static std::string GetKeywordForPlayer(const Player& player);  ///< with the hand as the row

    /// Those with at least one of the keywords, in the order of the catalogue.
    static std::vector<const CardComponentData*> GetDogTagsWithKeywords(const std::vector<std::string>& keywords);
    /// How many of them share one keyword of the run, which is left to chance.
    static int FilterOptionsByKeywords(const std::vector<const CardComponentData*>& cards);
};

}  // namespace Scrumble
