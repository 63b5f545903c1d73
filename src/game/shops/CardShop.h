#pragma once

#include "game/shops/Shop.h"

namespace Scrumble {

class TagShop;

/// The pet shop.
class CardShop : public Shop {
public:
    std::string ID() const override { return "shop"; }
    Ref<TagShop> tagShop;  ///< the one beside it
};

}  // namespace Scrumble
