/*
 * Gives out the bad traits except Fostered when a run starts, then keeps a named price modifier on
 * the tag shop while fewer than two tags have been bought. Opening the shop adds it. A purchase
 * raises the count and may take it off again.
 */
#include <algorithm>

#include "engine/json/Fields.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/rules/DeckBehaviour.h"
#include "game/shops/TagShop.h"

namespace Scrumble {

/// Every dog has a bad trait; the first two tags are free.
class Misfits final : public DeckBehaviour {
public:
    static constexpr int kFreeTags = 2;

    int TagsPurchased = 0;  ///< counted a little beyond those

    void OnGameStart() override
    {
        std::vector<std::string> traits = Constants::Traits::BadBehaviourKeys();
        std::erase(traits, Constants::Traits::Fostered);
        GiveTraits(traits);
    }
    void OnGameContinue() override
    {
        Listen(GameEvents::OpenTagShop, &Misfits::OnTagShopOpened);
        Listen(GameEvents::OnTagPurchased, &Misfits::OnTagPurchased);
        Suggest({"badtraits"});
    }
    void Describe(Fields& f) override
    {
        f(
            "TagsPurchased", [this] { return TagsPurchased; },
            [this](int count) { TagsPurchased = std::max(count, 0); });
    }

private:
    void OnTagShopOpened(Ref<TagShop> shop)
    {
        if (shop && TagsPurchased < kFreeTags)
            shop->AddGlobalPriceModifier("misfits", -9999);
    }
    void OnTagPurchased()
    {
        // The count runs 0, 1, 2, 3 and then stays: the second purchase takes the modifier off an
        // open shop, and the third does so once more.
        if (TagsPurchased > kFreeTags)
            return;
        ++TagsPurchased;
        if (TagShop* shop = GameEvents::ActiveTagShop(); shop && TagsPurchased >= kFreeTags)
            shop->RemoveGlobalPriceModifier("misfits");
    }
};

DEFINE_CLASS(Misfits)

}  // namespace Scrumble
