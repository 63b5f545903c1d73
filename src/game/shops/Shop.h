#pragma once

#include "game/cards/HorizontalCardHolder.h"

namespace Scrumble {

/// A row of cards that the player can choose from for a price. While one is open, the yard stands still.
class Shop : public HorizontalCardHolder {
public:
    /// Whether the player may leave.
    virtual bool AllowCloseShop() const { return true; }
    virtual void Close() {}
};

}  // namespace Scrumble
