#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/shops/Shop.h"

namespace Scrumble {

class CardComponentData;

/// The Dog Tags on the pegboard beside the pet shop, which starts it and renews its offers. It offers three that are
/// unlocked and that the player doesn't have; now and then one of them suits the run.
class TagShop final : public Shop {
public:
    static constexpr float SMART_SHOP_CHANCE = 0.2f;

    // -- set by the panel
    Ref<Template> soldPrefab;

    std::vector<CardDataPtr> Purchases;  ///< in this visit

    TagShop();

    void StartTagShop();
    void ReRollTagShop();
    void RefreshHand();
    void UpgradeShop() { RefreshHand(); }

    // -- prices
    int CalculateTagPrice(const Card& card) const;
    /// The discount is what modifiers change, below 0 when it gets cheaper.
    int CalculateTagPrice(const Card& card, int& discount) const;

    /// False if there is too little money, or no room on the collar.
    bool BuyTag(Card* card);

    /// As `Keywords` has it, with the collar as the row.
    std::string GetKeywordForPlayer() const;
    static std::vector<const CardComponentData*> GetDogTagsWithKeywords(const std::vector<std::string>& keywords);

    std::string ID() const override { return "shop"; }
    void DrawHand() override;
    using Shop::DrawCard;
    /// -1: one of the pool by its rarity.
    Card* DrawCard(int drawIndex) override;
    using Shop::OnCloseShop;

protected:
    void OnCreate() override;
    void OnStart() override {}
    void OnDestroy() override;
    bool PutDown(Card& card) override;
    void Swap(int) override {}

private:
    void OnUpgradeShop(Ref<Shop> shop);
    void FillPool();
    /// Out of the pool. Null if it isn't there.
    CardDataPtr TakeFromPool(std::string_view tag);
    CardDataPtr FindWanted(const std::string& name) const;
    CardDataPtr FindByRarity() const;
    CardDataPtr FindRelevant() const;
    bool IsTaken(const CardData& tag) const;
    /// The tags of the collar show what they sell for.
    void ShowSellPrices(bool shown);
    Task<void> ShowSellPricesLater();
    static Task<void> ShowWayToCollar(Ref<Card> tag, Vector3 from);

    Shared<int>& shopUpgradeValue_;
    int shopTierValue_ = 1;
};

}  // namespace Scrumble
