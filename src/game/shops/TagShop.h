#pragma once

#include "game/shops/Shop.h"

namespace Scrumble {

/// The Dog Tags beside the pet shop, which starts it and renews its offers. Its pegboard is still empty.
class TagShop final : public Shop {
public:
    std::string ID() const override { return "shop"; }
    void StartTagShop() {}
    void ReRollTagShop();

    using Shop::OnCloseShop;

private:
    void OnStart() override {}
};

}  // namespace Scrumble
