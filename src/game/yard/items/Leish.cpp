/*
 * Turns the dog that touches the item back into a card. A copy of its record, with its present
 * traits, is edited and offered to the deck or the hand, and only then does the body go.
 */
#include "game/yard/items/Leish.h"

#include "game/cards/Card.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/common/Locator.h"
#include "game/run/Player.h"

namespace Scrumble {

void Leish::OnDogCollisionEnter(YardEntity& dog)
{
    const CardDataPtr record = dog.CreateCopy();
    if (ShortLeashActive)
        record->RemoveBehaviour(Constants::Traits::BadBehaviourKeys());
    // Added after the removal, so this trait stays on the card whatever the list of bad ones
    // holds.
    record->AddBehaviour(Constants::Traits::Fostered);
    const Player* player = Instance().Player();
    if (LongLeashActive) {
        if (NonPlayerCardManager* mover = NonPlayerCardManager::Instance())
            mover->ShowCardAndAddToDeck(record, dog.Object().Position());
        record->DebugLogCard("Leashed Into Deck ", "#1b6b00");
    } else if (PlayerCardsHand* hand = player ? player->cardHolder.Get() : nullptr) {
        if (Card* card = hand->AddCardToHand(record))
            card->appearAtPosition = Object().Position();
        record->DebugLogCard("Leashed Into Hand ", "#000dff");
    }
    dog.Object().Destroy();
}

}  // namespace Scrumble
