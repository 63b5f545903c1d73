#include "game/catalogue/ComponentRegistry.h"
#include "game/run/Player.h"
#include "game/shops/CardShop.h"
#include "game/tags/DogTag.h"
#include "game/yard/traits/Trait.h"

namespace Scrumble::DogTags {

/// The pet shop sells more dogs with the most common trait in your deck.
class Specialist final : public DogTag {
    static constexpr int kPercent = 60;

    std::string Description() const override
    {
        // In the yard it is what the next shop will sell.
        const std::string now = Object().Get<Card>() && !GameEvents::ActiveCardShop() ? MostCommonTrait() : trait_;
        const auto* trait = now.empty() ? nullptr : Constants::FindOfType<Trait>(now);
        return trait ? DescriptionWith("dogtag.obedience.counter", Instance().GetLocalisedString(trait->Title()))
                     : DogTag::Description();
    }
    void OnAppearInShop() override { trait_ = MostCommonTrait(); }

    void OnTagStart() override
    {
        trait_ = MostCommonTrait();
        Listen(&Specialist::BeforeOffer);
        GameEvents::ActiveShop.AddListener(this, &Specialist::Count, true);
        Listen(GameEvents::OnPlayerPurchased, &Specialist::Count);
    }
    void OnTagDestroy() override
    {
        if (auto* shop = GameEvents::ActiveCardShop())
            shop->TraitApplyChance.erase(trait_);
    }
    /// The first offers of a visit are there before the shop is open. A restock doesn't count anew.
    void BeforeOffer(ShopRollEvent& roll)
    {
        if (!GameEvents::ActiveCardShop())
            Boost(dynamic_cast<CardShop*>(roll.Shop.Get()));
    }
    void Count() { Boost(GameEvents::ActiveCardShop()); }
    void Boost(CardShop* shop)
    {
        if (!shop)
            return;
        shop->TraitApplyChance.erase(trait_);
        trait_ = MostCommonTrait();
        if (!trait_.empty())
            shop->TraitApplyChance.emplace(trait_, kPercent);
    }
    static std::string MostCommonTrait()
    {
        return Constants::Traits::MostCommonTrait(Instance().Player()->Deck()).first;
    }

    std::string trait_;  // that is sold more often
};

DEFINE_TAG(Specialist)

}  // namespace Scrumble::DogTags
