/*
 * Pushes down BadTraitCostDiscount of the active card shop. A shop already open at the start is
 * set to -20000, and each shop event or purchase takes off another 100.
 */
#include "game/shops/CardShop.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Dogs with a bad trait are free at the pet shop.
class Behaviourist final : public DogTag {
    void OnTagStart() override
    {
        if (auto* shop = GameEvents::ActiveCardShop())
            shop->BadTraitCostDiscount = -20000;
        GameEvents::ActiveShop.AddListener(this, &Behaviourist::MakeCheaper, true);
        Listen(GameEvents::OnPlayerPurchased, &Behaviourist::MakeCheaper);
    }
    void OnTagDestroy() override
    {
        if (auto* shop = GameEvents::ActiveCardShop()) {
            // Sets a fixed value instead of undoing the steps, so -302 and -20100 both end at -2.
            shop->BadTraitCostDiscount = -2;
            shop->RefreshCostsVisuals();
        }
    }
    void MakeCheaper()
    {
        if (auto* shop = GameEvents::ActiveCardShop()) {
            Jangle();
            shop->BadTraitCostDiscount -= 100;
            shop->RefreshCostsVisuals();
        }
    }
};

DEFINE_TAG(Behaviourist)

}  // namespace Scrumble::DogTags
