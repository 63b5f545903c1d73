#include "game/catalogue/DeckData.h"

#include "engine/json/Fields.h"
#include "foundation/chance/Identifier.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/DeckAsset.h"

namespace Scrumble {

void DeckData::SaveFrom(const DeckAsset& deck)
{
    deckName = deck.Name();
    cards = deck.cards.Items();
}

void DeckData::LoadTo(DeckAsset& deck) const
{
    deck.SetName(deckName);
    deck.cards.Clear();
    for (const CardDataPtr& card : cards) {
        // Not the id of the object: that begins anew with each start of the game and would meet older cards.
        do
            card->SetIDName(Tamsel::Identifier::RandomInt());
        while (deck.ContainsID(*card));
        deck.cards.Add(card);
    }
}

void DeckData::Describe(Fields& f)
{
    f("deckName", deckName)("cards", cards, Fields::Replace);
}

}  // namespace Scrumble
