#include "game/common/ShopType.h"
#include "game/run/Player.h"
#include "game/shops/CardShop.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Leaving the pet shop pays back half of your last purchase. Without one, it pays $10.
class StoreCredit final : public DogTag {
    void Remember(Memory& memory) override
    {
        // A visit that has given something ends when the run is left.
        const bool ends = wasInPetShop_ && !Instance().Player()->shops.OpensAgain(ShopType::PetShop);
        int owed = memory.Writes() && ends ? price_ / 2 : 0;
        memory("storecredit", owed);
        owed_ = memory.Writes() ? owed_ : owed;
    }

    void OnTagStart() override
    {
        if (const int owed = std::exchange(owed_, 0); owed > 0)
            AnswerLater([this, owed] { PayMoney(owed); });  // others that answer to it only start now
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
    int owed_ = 0;  ///< for a visit in which the run was left
    bool wasInPetShop_ = false;
};

DEFINE_TAG(StoreCredit)

}  // namespace Scrumble::DogTags
