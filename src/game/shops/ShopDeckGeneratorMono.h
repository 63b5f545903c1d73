#pragma once

#include <memory>
#include <vector>

#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

class DeckAsset;
using DeckAssetPtr = std::shared_ptr<DeckAsset>;

/// For trying out the odds of the pet shop: fills a deck for each of its tiers with as many cards of each size as can
/// be expected there.
class ShopDeckGeneratorMono final : public engine::Component {
public:
    DeckAssetPtr rankCards;  ///< one of each size, from Ace to King
    std::vector<DeckAssetPtr> shopTierDecks;
    int cardsPerTierDeck = 20;

private:
    void OnStart() override;
};

}  // namespace Scrumble
