/*
 * Sets the restock price to 0 on entering a pet shop and counts down the free ones, then restores
 * the price.
 */
#include "game/shops/CardShop.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// The first 2 restocks at every pet shop are free.
class WindowShopper final : public DogTag {
    void OnTagStart() override
    {
        GameEvents::ActiveShop.AddListener(this, &WindowShopper::OnShop, true);
        // One before it was bought counts, too.
        GameEvents::OnRerollShopLate.AddListener(this, &WindowShopper::OnRestocked, true);
    }
    void OnTagDestroy() override
    {
        // Still null if no pet shop was seen.
        if (shop_)
            shop_->ResetRerollCost();
    }
    void OnShop(Ref<Shop> shop)
    {
        auto* pets = dynamic_cast<CardShop*>(shop.Get());
        if (!pets)
            return;
        shop_ = pets;
        // Refilled at each pet shop, so unused ones don't add up.
        free_ = 2;
        shop_->SetRerollCost(0);
    }
    void OnRestocked(Ref<Shop> shop)
    {
        if (!shop_ || shop != shop_ || free_ == 0)
            return;
        // From 2, the first restock leaves 1 and stays free; the second leaves 0 and resets the
        // price.
        if (--free_ > 0)
            shop_->SetRerollCost(0);
        else
            shop_->ResetRerollCost();
    }

    Ref<CardShop> shop_;
    int free_ = 0;
};

DEFINE_TAG(WindowShopper)

}  // namespace Scrumble::DogTags
