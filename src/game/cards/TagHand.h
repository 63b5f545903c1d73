#pragma once

#include <vector>

#include "game/cards/HorizontalCardHolder.h"
#include "game/catalogue/Switch.h"

namespace Scrumble {

class DogTag;

/// The collar: the row of Dog Tags, from top to bottom. A tag acts only while it is in here.
class TagHand : public HorizontalCardHolder {
public:
    static inline Switch ZeroSellCost;  ///< tags sell for nothing

    std::vector<Ref<DogTag>> tagComponents;
    Ref<SceneObject> collar;  ///< set by the scene: a tag that is let go here is meant for it

    bool IsPointedAt() const;
    /// Without those that fly off already.
    std::vector<Ref<Card>> Staying() const;
    /// For another one.
    bool HasRoom() const { return int(Staying().size()) < handSize; }

    Card* DrawCard(int drawIndex) override;
    Card* DrawCard(CardDataPtr cardToAdd) override;
    Card* AddCardToHand(CardDataPtr cardData) override;
    void RemoveCardFromHand(Card* cardToRemove) override;
    /// Takes a tag out of the run; nobody reads `FromEverywhere`.
    void RemoveTagFromDeck(CardDataPtr cardData, bool FromEverywhere = false);
    void SellCard(Card& card);
    bool SetAsInputTarget() override;

    static void ResetStatics() { ZeroSellCost = Switch(); }

protected:
    Vector2 Direction() const override { return {0, -1}; }
    void Swap(int index) override;
    bool PutDown(Card& card) override;

private:
    static void ResetCardHolder();
};

}  // namespace Scrumble
