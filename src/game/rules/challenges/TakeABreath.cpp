/*
 * Discards what is left of the hand towards the challenge card when the target is reached, and
 * then draws a new hand. Without a manager or a hand it does neither.
 */
#include "game/cards/Card.h"
#include "game/cards/CardVisual.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/common/Locator.h"
#include "game/rules/Challenge.h"
#include "game/run/Player.h"

namespace Scrumble {

/// Ends with another hand.
class TakeABreath final : public Challenge {
protected:
    void OnTargetReached(Card& lastCard) override
    {
        NonPlayerCardManager* mover = NonPlayerCardManager::Instance();
        PlayerCardsHand* hand = Instance().Player()->cardHolder.Get();
        if (!mover || !hand)
            return;
        const Vector3 place = thisCard->cardVisual ? thisCard->cardVisual->Object().Position() : Object().Position();
        // Loops over a copy, because discarding can change the hand's own list. The discards come
        // before DrawHand, so the new cards aren't caught by them.
        for (const Ref<Card>& card : std::vector(hand->cardsInHand))
            if (card && card != &lastCard)  // which is on its way into the yard
                mover->DiscardCardFromHand(card.Get(), this, place, {}, 1.5f);
        hand->DrawHand();
    }
};

DEFINE_CLASS(TakeABreath)

}  // namespace Scrumble
