#pragma once

#include "game/shops/Shop.h"

namespace Scrumble {

/// The Dog Tags beside the pet shop.
class TagShop : public Shop {
public:
    std::string ID() const override { return "shop"; }
};

}  // namespace Scrumble
