#pragma once

#include <map>
#include <string>

#include "game/catalogue/Switch.h"
#include "game/shops/Shop.h"

namespace Scrumble {

class PriceVisuals;
class TagShop;
class UISpinner;

/// The pet shop: dogs with random traits, and now and then a trainer item. Each visit rolls a few; more cost money, and
/// more every time. What is bought goes into the draw pile.
class CardShop final : public Shop {
public:
    CardShop();

    // -- switched by tags
    static inline Switch ApplyCoolToDogs;         ///< every dog on offer is Cool
    std::map<std::string, int> TraitApplyChance;  ///< traits that dogs on offer get with a chance in percent
    int GoodTraitCostIncrease;
    int BadTraitCostDiscount;

    // -- set by the panel
    Ref<Scrumble::TagShop> tagShop;
    Ref<UISpinner> spinner;
    Ref<PriceVisuals> rerollPriceVisuals;
    Ref<Template> soldPrefab;  ///< what stands where a card was
    Ref<SceneObject> buyHint;  ///< seen while nothing is dragged
    DeckAssetPtr shopTrainerDeck, TrainerCardsReference;

    int ActiveShopSpend = 0;  ///< in this visit, for cards and for new stock

    Scrumble::TagShop* TagShop() const { return tagShop.Get(); }
    int Tier() const { return shopTierValue_; }

    // -- prices
    int CalculateCardPrice(const Card& card) const;
    /// The discount is what traits and modifiers change, below 0 when it gets cheaper.
    int CalculateCardPrice(const Card& card, int& discount) const;
    void RefreshCostsVisuals() override;

    /// False if there is too little money.
    bool BuyCard(Card* purchasedCard);

    // -- new stock
    void ReRollShop();
    int RerollCost() const;
    /// The price that it would have by now, after it was free for once.
    void ResetRerollCost();
    /// From here it rises again.
    void SetRerollCost(int cost);
    /// One offer, as the odds have it.
    CardDataPtr RollCard();
    /// Gives a dog its traits, by the odds of the shop's tier.
    CardDataPtr RandomlyAddBehaviours(CardDataPtr cardData);
    CardDataPtr GiveCardRandomNewBehaviour(CardDataPtr cardData);

    std::string ID() const override { return "shop"; }
    void AddCardToDraw(CardDataPtr cardData) override;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame(float seconds) override;
    void OnCloseShop() override;
    bool PutDown(Card& card) override;
    void Swap(int) override {}

private:
    void ShowWayHome(const Card& card);
    void RefreshHand();
    /// Lets tags put a card of their own there.
    bool AddTriggeredCardToDraw();
    void CountPurchase(std::pair<CardDataPtr, int> purchase) { ActiveShopSpend += purchase.second; }

    Shared<int>&shopUpgradeValue_, &reRollCost_;
    int shopTierValue_ = 1;
    int realRerollCost_ = 2;
};

/// "uipanel/petshop"
void BuildPetShop(SceneObject& root);

}  // namespace Scrumble
