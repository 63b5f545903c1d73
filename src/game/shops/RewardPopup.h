#pragma once

#include "game/shops/Shop.h"

namespace Scrumble {

/// Offers a Dog Tag and a dog; the player takes one of them.
class RewardPopup final : public Shop {
public:
    DeckAssetPtr DogTags;  ///< those that can be offered
    Ref<Template> tagSlotTemplate;

    std::string ID() const override { return "rewardShop"; }
    void EnterHighlight(UIHighlight::HighlightData& data) override;
    void Initialise() override;

    void RedrawHand();
    /// A dog to be proud of, measured by the largest one of the deck. Null without a hand.
    CardDataPtr GenerateDogReward();

    // -- what can be chosen
    void SelectTag(Card& card);
    void SelectDog(Card& card);
    /// Throws the card into the yard.
    void SelectMoney(Card& card);

protected:
    void OnStart() override {}

private:
    Card* Offer(const CardDataPtr& reward, bool useTag);
    void Take(Card& card);
};

void BuildRewardPopup(SceneObject& root);

}  // namespace Scrumble
