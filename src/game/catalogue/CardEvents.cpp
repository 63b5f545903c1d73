/*
 * Fills in the cause of a row's event, falling back to the row itself, and tells whether that row
 * is the player's own.
 */
#include "game/catalogue/CardEvents.h"

#include "game/cards/PlayerCardsHand.h"
#include "game/common/Locator.h"
#include "game/run/Player.h"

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
