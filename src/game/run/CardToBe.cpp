#include "game/run/CardToBe.h"

#include "game/run/Player.h"

namespace Scrumble {

Selection<CardToBe> CardToBe::Of(const std::vector<CardDataPtr>& cards)
{
    return Selection<CardToBe>(std::vector<CardToBe>(cards.begin(), cards.end()));
}

Selection<CardToBe> CardToBe::InPiles()
{
    std::vector<CardDataPtr> cards = Instance().Player()->Draw();
    const std::vector<CardDataPtr>& discarded = Instance().Player()->Discard();
    cards.insert(cards.end(), discarded.begin(), discarded.end());
    return Of(cards);
}

}  // namespace Scrumble
