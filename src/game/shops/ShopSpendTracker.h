#pragma once

#include "game/interface/UIObject.h"

namespace Scrumble {

/// The display of the money in a shop. Dog Tags are sold by dropping them on it.
class ShopSpendTracker : public UIObject {};

}  // namespace Scrumble
