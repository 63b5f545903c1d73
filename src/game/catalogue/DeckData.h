#pragma once

#include <string>
#include <vector>

#include "game/catalogue/ICardEntity.h"

namespace Scrumble {

class DeckAsset;

/// A deck as text: its name and its cards.
class DeckData {
public:
    std::string deckName;
    std::vector<CardDataPtr> cards;

    void SaveFrom(const DeckAsset& deck);
    /// Renames the deck and replaces its cards. Each gets a new id.
    void LoadTo(DeckAsset& deck) const;

    void Describe(Fields& f);
};

}  // namespace Scrumble
