#include "game/shops/CardShop.h"
#include "game/shops/TagShop.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Every third restock makes one tag free, until you restock again.
class Karen final : public DogTag {
    static constexpr const char* kPrice = "karen";

    std::string Description() const override { return DescriptionWith("dogtag.obedience.counter", restocks_); }

    void OnTagStart() override
    {
        GameEvents::OpenTagShop.AddListener(this, &Karen::OnShopOpened);
        GameEvents::OnRerollShop.AddListener(this, &Karen::OnRestocked, true);
        GameEvents::OnTagPurchased.AddListener(this, &Karen::OnBought);
    }
    void OnTagDestroy() override { Charge(GameEvents::ActiveTagShop()); }

    // The pet shop is announced only later, so the shop itself is asked.
    void OnShopOpened(Ref<TagShop> shop)
    {
        if (isNextFree_)
            MakeFree(shop.Get());
    }
    /// Each restock is told for both shops.
    void OnRestocked(Ref<Shop> shop)
    {
        auto* tags = dynamic_cast<TagShop*>(shop.Get());
        if (!tags)
            return;
        isNextFree_ = ++restocks_ >= 3;
        if (!isNextFree_) {
            Charge(tags);
            return;
        }
        restocks_ = 0;
        MakeFree(tags);
    }
    void OnBought()
    {
        if (!std::exchange(isNextFree_, false))
            return;
        restocks_ = 0;
        Charge(GameEvents::ActiveTagShop());
    }
    void MakeFree(TagShop* shop)
    {
        if (!shop)
            return;
        Jangle();
        shop->AddGlobalPriceModifier(kPrice, -9999);
    }
    static void Charge(TagShop* shop)
    {
        if (shop)
            shop->RemoveGlobalPriceModifier(kPrice);
    }

    int restocks_ = 0;
    bool isNextFree_ = false;
};

DEFINE_TAG(Karen)

}  // namespace Scrumble::DogTags
