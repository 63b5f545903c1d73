#pragma once

#include "game/shops/Shop.h"

namespace Scrumble {

/// The pet shop.
class CardShop : public Shop {};

}  // namespace Scrumble
