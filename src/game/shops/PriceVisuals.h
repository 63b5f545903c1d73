#pragma once

#include "engine/interface/Canvas.h"
#include "engine/interface/Graphic.h"
#include "engine/interface/PointerEvent.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "game/cards/ICardVisual.h"
#include "game/common/LanguageChanged.h"

namespace Scrumble {

class UIButton;

/// A price on a coloured label, with a badge when something is taken off. It can be pressed to buy, and what it belongs
/// to can be dragged by it.
///
/// Its colour says how dear it is, and turns grey as long as the player has too little money.
class PriceVisuals : public engine::Component,
                     public engine::IPrepareDrag,
                     public engine::IDrag,
                     public ICardVisualPointer,
                     public ICardVisual {
public:
    Ref<engine::Image> PriceSpriteRenderer;
    Ref<SceneObject> discountObject;
    Ref<engine::Text> priceText, discountText;
    Ref<engine::Canvas> canvas;  ///< hidden while the card hangs over the place where it is bought
    int currentPrice = 0, currentDiscount = 0;

    void UpdateCardVisuals(Card& card);
    void SetPrice(int price);
    /// Shown below 0 only.
    void SetDiscount(int discount);
    void SetColor(Color color);
    void TryBuyCard();

    void OnPrepareDrag(engine::PointerEvent& event) override;
    void OnDrag(engine::PointerEvent&) override {}
    void PointerEnter(Card&) override;
    void PointerExit(Card&) override;
    void VisualiseCard(Card& card) override { UpdateCardVisuals(card); }
    void SetVisualState(EntityVisualState state) override { Object().SetActive(state == EntityVisualState::Card); }

protected:
    void OnStart() override;
    void OnFrame(float seconds) override;

private:
    /// False while there is no shop to ask.
    virtual bool FindPrice(Card& card, int& price, int& discount) = 0;
    virtual void Buy(Card& card) = 0;
    void Refresh();
    void OnLanguageChanged(LanguageChanged&);
    /// That of the picture that it is a part of; none on a button.
    Card* OwnCard() const;
};

/// The label of a dog or a trainer item.
class CardPriceVisuals final : public PriceVisuals {
    bool FindPrice(Card& card, int& price, int& discount) override;
    void Buy(Card& card) override;
};

/// The label of a Dog Tag, and of buttons that cost something.
class TagPriceVisuals final : public PriceVisuals {
    bool FindPrice(Card& card, int& price, int& discount) override;
    void Buy(Card& card) override;
};

/// Makes the object, of 116 x 64, look like one. `canBePressed` gives it a button of its own.
void BuildPriceLabel(SceneObject& object, PriceVisuals& label, bool canBePressed);

}  // namespace Scrumble
