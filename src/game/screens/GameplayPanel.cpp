/*
 * Shows the zone for buying and selling while a fitting card is dragged, and leads a controller
 * from place to place on the table. OnStart looks up the parts of the world that the controller
 * visits and signs up for input events. UpdateDropZone works out its state afresh at each call, so
 * it can run both in each frame and on a drag. CycleInputTargets keeps no position of its own: it
 * asks the InputManager what has the focus and goes on from there.
 */
#include "game/screens/GameplayPanel.h"

#include <algorithm>

#include "engine/objects/World.h"
#include "game/cards/Card.h"
#include "game/cards/CardDropZone.h"
#include "game/cards/DeckVisuals.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/cards/TagHand.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/interface/IRaycaster.h"
#include "game/interface/InputManager.h"
#include "game/rules/Challenge.h"
#include "game/rules/Discipline.h"
#include "game/run/Player.h"
#include "game/screens/widgets/FillBarGoalPoints.h"
#include "game/screens/widgets/PlayerMoney.h"
#include "game/shops/CardShop.h"
#include "game/shops/TagShop.h"

namespace Scrumble {

void GameplayPanel::SetDeckVisuals(Scrumble::DeckVisuals* deck)
{
    deckVisuals_ = deck;
}

void GameplayPanel::OnStart()
{
    World& world = World::Current();
    playerMoney_ = world.Find<PlayerMoney>();
    fillBarGoalPoints_ = world.Find<FillBarGoalPoints>();
    SetDeckVisuals(world.Find<Scrumble::DeckVisuals>());
    Listen(InputManager::onInputSchemeChanged, &GameplayPanel::OnInputSchemeChanged);
    Listen(InputManager::onCardDrag, &GameplayPanel::UpdateDropZone);  // a quick finger is there in the next frame
    AddBasePanel(*this);
}

void GameplayPanel::OnFrame(float)
{
    UpdateDropZone();
}

void GameplayPanel::UpdateDropZone()
{
    if (!purchaseDropZone)
        return;
    const Card* card = InputManager::DraggingCard();
    // A null row counts as not holding the card, so a shop that isn't open or a cast that fails
    // needs no check of its own.
    const auto heldBy = [card](const HorizontalCardHolder* row) { return row && row->InHand(card); };
    const Player* player = Instance().Player();
    // Buying is settled first and rules out selling, so the zone has one meaning at a time.
    const bool buying = card && (heldBy(dynamic_cast<CardShop*>(GameEvents::ActiveShop.Current().Get())) ||
                                 heldBy(GameEvents::OpenTagShop.Current().Get()));
    const bool selling = card && !buying && player && heldBy(player->tagHolder.Get());
    if (buying || selling) {
        purchaseDropZone->BuyMode = buying;
        IRaycaster::UpdateLocks(purchaseDropZone.Get());  // they may have changed while it was away
    }
    // Also reached without a card, which is how the zone goes away after the card is let go.
    purchaseDropZone->Object().SetActive(buying || selling);
}

void GameplayPanel::OnInputSchemeChanged(Tamsel::IInputScheme* scheme)
{
    // Only a change to a controller needs something in focus; other schemes leave it as it is.
    if (dynamic_cast<Tamsel::IInputControllerScheme*>(scheme))
        InputManager::Instance()->FocusFront();
}

bool GameplayPanel::TemporaryCardPredicate(const Card& card)
{
    return card.Object().Get<Discipline>() || card.Object().Get<Challenge>();
}

void GameplayPanel::CycleInputTargets()
{
    InputManager* input = InputManager::Instance();
    if (InputManager::DragOnSelectCard())  // it keeps the cursor
        return;
    // While a shop or a panel is open, the table isn't cycled.
    if (GameEvents::ActiveShop.Current() || ActivePanel()) {
        input->FocusFront();
        return;
    }
    // Collected anew at each step, as cards may have come or gone since the last one.
    focusableTempCards_.clear();
    if (NonPlayerCardManager* cards = NonPlayerCardManager::Instance())
        cards->FindTemporaryCards(&TemporaryCardPredicate, focusableTempCards_);

    // Each call goes one step: through the temporary cards, then money, goal bar, deck and hand,
    // and round again. With two temporary cards that is first card, second card, money, goal bar,
    // deck, hand, first card. Without them the hand leads to the money, and so does a focus that
    // isn't part of the round.
    const Player* player = Instance().Player();
    Component* hand = player ? player->cardHolder.Get() : nullptr;
    Component* next = nullptr;
    const auto focused = std::find_if(focusableTempCards_.begin(), focusableTempCards_.end(),
                                      [&](const Ref<Card>& card) { return input->IsInputTarget(card.Get()); });
    if (focused != focusableTempCards_.end() && focused + 1 != focusableTempCards_.end())
        next = (focused + 1)->Get();
    else if (focused != focusableTempCards_.end())
        next = playerMoney_.Get();
    else if (input->IsInputTarget(playerMoney_.Get()))
        next = fillBarGoalPoints_.Get();
    else if (input->IsInputTarget(fillBarGoalPoints_.Get()))
        next = deckVisuals_.Get();
    else if (input->IsInputTarget(deckVisuals_.Get()))
        next = hand;
    else if (!focusableTempCards_.empty())
        next = focusableTempCards_.front().Get();
    else
        next = playerMoney_.Get();
    // If the money is switched off, the step goes straight to the deck and the goal bar is passed
    // over as well.
    if (next && !next->Object().IsActive())  // some decks have neither money nor goals
        next = deckVisuals_.Get();
    // Catches a part that wasn't found. Without a player the hand is null too, and the focus stays
    // where it is.
    if (!next)
        next = hand;

    // A part that can take the focus does so itself; for others the pointer is moved there.
    if (auto* target = dynamic_cast<Tamsel::IInputTarget*>(next))
        target->SetAsInputTarget();
    else if (next)
        input->MovePointerTo(next);
}

}  // namespace Scrumble
