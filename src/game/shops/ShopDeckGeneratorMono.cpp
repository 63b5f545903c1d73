/*
 * Once at start, turns the odds of each tier into a deck. The existing contents of the tier decks
 * are replaced, and nothing is touched if the number of tiers or rank cards is wrong.
 */
#include "game/shops/ShopDeckGeneratorMono.h"

#include <cmath>

#include "engine/base/Log.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/ConstantsShopOdds.h"
#include "game/catalogue/DeckAsset.h"

namespace Scrumble {

void ShopDeckGeneratorMono::OnStart()
{
    namespace Odds = Constants::ShopOdds;
    if (shopTierDecks.size() != Odds::kTiers) {
        Log::Error("Assign exactly 10 DeckAssets to shopTierDecks.", Id());
        return;
    }
    if (!rankCards || rankCards->Cards().Items().size() != Constants::KING_SIZE) {
        Log::Error("Assign exactly 13 rank cards (Ace to King) in order to rankCards.", Id());
        return;
    }
    for (std::size_t tier = 0; tier < shopTierDecks.size(); ++tier) {
        if (!shopTierDecks[tier])
            continue;
        std::vector<CardDataPtr>& deck = shopTierDecks[tier]->Cards().Items();
        deck.clear();
        for (std::size_t size = 1; size <= Constants::KING_SIZE; ++size) {
            const CardDataPtr& card = rankCards->Cards().Items()[size - 1];
            const float share = float(Odds::CardChancePerTier[tier][size]);
            // Each share is rounded by itself, halves to the even number: 0.125 of 20 cards is 2.5
            // and gives 2. So a deck can miss cardsPerTierDeck by a few cards.
            for (int left = int(std::nearbyint(share * float(cardsPerTierDeck))); card && left > 0; --left)
                deck.push_back(card->Copy());
        }
    }
}

}  // namespace Scrumble
