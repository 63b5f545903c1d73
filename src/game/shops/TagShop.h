#pragma once

#include "game/shops/Shop.h"

namespace Scrumble {

/// The Dog Tags beside the pet shop.
class TagShop : public Shop {};

}  // namespace Scrumble
