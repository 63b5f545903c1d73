#include "game/shops/CardShop.h"
#include "game/tags/DogTag.h"

namespace Scrumble {

/// Leaving the pet shop pays back half of your last purchase. Without one, it pays $10.
class StoreCredit final : public DogTag {
    void OnTagStart() override
    {
        Listen(GameEvents::OnPlayerPurchased, &StoreCredit::OnPurchase);
        GameEvents::ActiveShop.AddListener(this, &StoreCredit::OnShop, true);
    }
    void OnPurchase(const std::pair<CardDataPtr, int>& purchase) { price_ = purchase.second; }
    void OnShop(Ref<Shop> shop)
    {
        if (dynamic_cast<CardShop*>(shop.Get())) {
            wasInPetShop_ = true;
            price_ = 20;
        } else if (!shop && std::exchange(wasInPetShop_, false) && price_ > 0) {
            Jangle();
            PayMoney(std::exchange(price_, 0) / 2);
        }
    }

    int price_ = 0;
    bool wasInPetShop_ = false;
};

DEFINE_TAG(StoreCredit)

}  // namespace Scrumble
