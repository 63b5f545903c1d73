#include "game/cards/Card.h"
#include "game/cards/CardVisual.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/common/Locator.h"
#include "game/rules/Challenge.h"
#include "game/run/Player.h"
#include "game/run/Promise.h"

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
        for (const Ref<Card>& card : std::vector(hand->cardsInHand))
            if (card && card != &lastCard)  // which is on its way into the yard
                // In a continued run they lie there already: what still flies there would be discarded by a tag.
                mover->DiscardCardFromHand(
                    card.Get(), hand, place,
                    [promise = Promise::ToCome(card->Data(), Pile::Discard)](Card&) { promise->Keep(); }, 1.5f);
        for (int i = 0; i < hand->handSize; ++i) {
            if (!hand->AttemptDraw())
                hand->AwaitDeckShuffle();
            hand->DrawCard(-1);
        }
    }
};

DEFINE_CLASS(TakeABreath)

}  // namespace Scrumble
