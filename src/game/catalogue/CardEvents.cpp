#include "game/catalogue/CardEvents.h"

#include "game/cards/PlayerCardsHand.h"
#include "game/flow/Locator.h"
#include "game/flow/Player.h"

namespace Scrumble {

CardEvents::CardEvents(Cause origin, Row row) : origin(std::move(origin)), cardHolder(std::move(row))
{
    if (!this->origin)
        this->origin = cardHolder;
}

bool CardEvents::PlayerDeck() const
{
    const Player* player = Instance().Player();
    return player && cardHolder && player->cardHolder == cardHolder;
}

}  // namespace Scrumble
