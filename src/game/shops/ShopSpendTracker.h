#pragma once

#include <utility>

#include "game/catalogue/ICardEntity.h"
#include "game/interface/UIObject.h"

namespace Scrumble {

class Shop;

/// The display of the money in a shop. Dog Tags are sold by dropping them on it. It can count what is spent.
class ShopSpendTracker : public UIObject {
public:
    int Spend = 0;

    void TrackSpend(const std::pair<CardDataPtr, int>& purchase) { Spend += purchase.second; }
    /// For new stock of the pet shop.
    void OnReroll(const Shop* shop);
};

}  // namespace Scrumble
