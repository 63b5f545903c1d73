#pragma once

#include "game/shops/Shop.h"

namespace Scrumble {

/// The pet shop.
class CardShop : public Shop {
public:
    std::string ID() const override { return "shop"; }
};

}  // namespace Scrumble
