#pragma once

#include "game/interface/HighlightedPanel.h"

namespace Scrumble {

class Shop;

/// Hosts one shop for as long as that is open. Closing the panel closes the shop.
class ShopPanel : public HighlightedPanel {
public:
    Ref<Shop> shopComponent;

    /// While the shop doesn't let the player go.
    bool IgnoreExitRequests() const override;
    void OnActivated() override;
    void OnDeactivated() override;
};

}  // namespace Scrumble
