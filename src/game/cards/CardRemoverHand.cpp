/*
 * Fills its own deck with the records of the player's deck, less one pet shop and one dog wash,
 * and sells the removal of a card. PutDown checks the place and the money first, then pays, takes
 * the record out of play and the card out of this hand, and disables the button.
 */
#include "game/cards/CardRemoverHand.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/interface/Selectable.h"
#include "engine/objects/World.h"
#include "game/cards/Card.h"
#include "game/cards/CardDropZone.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/DeckAsset.h"
#include "game/common/SharedVariables.h"
#include "game/effects/TweenMover.h"

namespace Scrumble {

namespace {

/// The last card with this body.
bool TakeOut(std::vector<CardDataPtr>& cards, std::string_view body)
{
    const auto found = std::find_if(cards.rbegin(), cards.rend(),
                                    [body](const CardDataPtr& card) { return card->BaseDogPrefab() == body; });
    if (found == cards.rend())
        return false;
    // The base of a reverse iterator lies one past its element, hence the step: for a match at
    // index 3, base() alone would point to index 4.
    cards.erase(std::next(found).base());
    return true;
}

}  // namespace

void CardRemoverHand::OnCreate()
{
    playerHand_ = engine::World::Current().Find<PlayerCardsHand>();
    if (!playerHand_ || !playerHand_->BaseDeckAsset || !BaseDeckAsset)
        return;
    std::vector<CardDataPtr>& cards = BaseDeckAsset->Cards().Items();
    // This replaces whatever the asset held. The shops are then taken out of this copy, so the
    // player's own list keeps them.
    cards = playerHand_->BaseDeckAsset->Cards().Items();
    for (const char* shop : {"PetShop", "DogWash"})
        if (!TakeOut(cards, shop))
            Log::Error("NO SHOP IN DECK - we swore we'd never let this happen", Id());
}

bool CardRemoverHand::PutDown(Card& card)
{
    auto& money = SharedVariables::Int("money");
    const bool isOverZone = cardDropZone && cardDropZone->MouseOverDropZone;
    if (!playerHand_ || !isOverZone || money < removalCost)
        return false;
    // Nothing has changed up to here, so a refused card costs nothing. Money equal to the price is
    // enough.
    money = money - removalCost;
    const CardDataPtr record = card.Data();
    playerHand_->RemoveCardFromPlay(record);
    RemoveCardFromHand(&card);
    if (RemovalOverAnimation)
        RemovalOverAnimation->Play();
    if (CardRemovalButton)
        CardRemovalButton->SetInteractable(false);
    return true;
}

}  // namespace Scrumble
