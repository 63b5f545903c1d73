/*
 * Holds what the trainer items do when a dog touches them, and the list that gathers them as a
 * family. Most act on the dog directly, by adding or removing traits; Leish turns it into a card
 * instead. The deck tools ignore dogs: on start they run a task that waits for the choice of a
 * card and then removes the tool.
 */
#include "game/yard/items/TrainerItems.h"

#include <algorithm>

#include "foundation/reporting/ReportingExtensions.h"
#include "game/cards/Card.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/run/Player.h"
#include "game/shops/DeckPeekManager.h"
#include "game/yard/items/MoneyReward.h"
#include "game/yard/items/ShopItems.h"
#include "game/yard/traits/Barky.h"
#include "game/yard/traits/Digs.h"
#include "game/yard/traits/ExtraGood.h"
#include "game/yard/traits/Friendly.h"
#include "game/yard/traits/Miniature.h"
#include "game/yard/traits/Showdog.h"
#include "game/yard/traits/Zoomy.h"

namespace Scrumble {

ComponentFamily TrainerItemFamily()
{
    // A new item has to be added here by hand to belong to the family.
    return ComponentFamily::Of<NonDogEntity, MoneyReward, Leish, OpenDogWash, OpenPetShop, Bone, Cheese, Doorbell,
                               Ribbon, Scissors, Shampoo, Stick, Treat, Trimmer, Trophy>();
}

void Leish::OnDogCollisionEnter(YardEntity& dog)
{
    // The record is taken while the dog still exists, and its traits are changed before it goes to
    // the deck or the hand.
    const CardDataPtr record = dog.CreateCopy();
    if (ShortLeashActive)
        record->RemoveBehaviour(Constants::Traits::BadBehaviourKeys());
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
    // The dog leaves last, since its position is still needed to show the card on its way to the
    // deck.
    dog.Object().Destroy();
}

void Doorbell::OnDogCollisionEnter(YardEntity& dog)
{
    if (auto* barky = dog.TryGetTrait<Barky>())
        barky->triggered = false;
    else
        dog.AddTrait<Barky>();
}

// -- for the deck

Color DeckTool::TooltipBackgroundColour() const
{
    return Constants::GetColour(BackgroundKey());
}

Color DeckTool::TooltipBorderColour() const
{
    return Constants::GetColour(BorderKey());
}

void DeckTool::OnStart()
{
    Run(&DeckTool::Work);
}

// With the run over, the choice is skipped, but the tool still counts as used and goes.
Task<> DeckTool::Work()
{
    // A run that is left before the choice asks again.
    if (!Instance().GameOver())
        co_await Choose();
    Triggered = true;
    CallAfter(1, [this] { DestroyYardEntity(this); });
}

Task<> Ribbon::Choose()
{
    return DeckPeekManager::OpenForPromoteSelect();
}

Task<> Scissors::Choose()
{
    return DeckPeekManager::OpenForCutSelect();
}

// -- for the dog

void Shampoo::OnDogCollisionEnter(YardEntity& dog)
{
    const auto& bad = Constants::Traits::BadBehaviourKeys();
    // Counting visits each key, where any_of would stop at the first hit: a dog with two bad
    // traits loses both and washed is 2, yet the event comes once.
    const auto washed =
        std::count_if(bad.begin(), bad.end(), [&](const std::string& keyword) { return dog.RemoveTrait(keyword); });
    if (washed == 0)
        return;
    Tamsel::Attempt("Shampoo", [&] { GameEvents::OnShampooUsedSuccessfully(); });
}

void Cheese::OnDogCollisionEnter(YardEntity& dog)
{
    // The event is raised before the trait is added, also when the dog has it already.
    Tamsel::Attempt("Cheese", [&] { GameEvents::OnCheeseUsedSuccessfully(&dog); });
    dog.AddTrait<Friendly>();
}

void Bone::OnDogCollisionEnter(YardEntity& dog)
{
    dog.AddTrait<Digs>();
}

void Stick::OnDogCollisionEnter(YardEntity& dog)
{
    dog.AddTrait<Zoomy>();
}

void Treat::OnDogCollisionEnter(YardEntity& dog)
{
    dog.AddTrait<ExtraGood>();
}

void Trimmer::OnDogCollisionEnter(YardEntity& dog)
{
    dog.AddTrait<Miniature>();
}

void Trophy::OnDogCollisionEnter(YardEntity& dog)
{
    dog.AddTrait<Showdog>();
}

}  // namespace Scrumble
