#include "game/run/CardToBe.h"

#include "game/run/Player.h"

namespace Scrumble {

Selection<CardToBe> CardToBe::InDeck()
{
    const std::vector<CardDataPtr>& deck = Instance().Player()->Deck();
    return Selection<CardToBe>(std::vector<CardToBe>(deck.begin(), deck.end()));
}

Selection<CardToBe> CardToBe::InPiles()
{
    Selection<CardToBe> cards;
    for (const std::vector<CardDataPtr>* pile : {&Instance().Player()->Draw(), &Instance().Player()->Discard()})
        for (const CardDataPtr& record : *pile)
            if (CardToBe card(record); card)
                cards.push_back(std::move(card));
    return cards;
}

}  // namespace Scrumble
