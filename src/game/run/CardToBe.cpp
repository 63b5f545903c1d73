/*
 * Wraps the records of the player's deck or piles as CardToBe, so that whoever selects among them
 * sees each card as it will be.
 */
#include "game/run/CardToBe.h"

#include "game/run/Player.h"

namespace Scrumble {

static Selection<CardToBe> Among(const std::vector<CardDataPtr>& records)
{
    return Selection<CardToBe>(std::vector<CardToBe>(records.begin(), records.end()));
}

Selection<CardToBe> CardToBe::InDeck()
{
    return Among(Instance().Player()->Deck());
}

Selection<CardToBe> CardToBe::InDrawPile()
{
    return Among(Instance().Player()->Draw());
}

Selection<CardToBe> CardToBe::InPiles()
{
    // A list of its own, so that adding the discarded cards leaves the draw pile unchanged.
    std::vector<CardDataPtr> records = Instance().Player()->Draw();
    const std::vector<CardDataPtr>& discarded = Instance().Player()->Discard();
    records.insert(records.end(), discarded.begin(), discarded.end());
    return Among(records);
}

}  // namespace Scrumble
