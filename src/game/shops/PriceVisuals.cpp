/*
 * Shows what a card or tag costs and passes a press on to the shop that holds it. The label finds
 * its card through the picture above it in the scene, then the derived class asks the card's
 * holder for price and discount. Changes of money run the same path again, because they decide
 * whether the label is grey. A label without a card keeps the number it was last given and is
 * merely redrawn. Buying takes the same way from label to card to shop.
 */
#include "game/shops/PriceVisuals.h"

#include "game/cards/Card.h"
#include "game/cards/CardVisual.h"
#include "game/cards/PriceFace.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/ConstantsKeys.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/common/Settings.h"
#include "game/common/SharedVariables.h"
#include "game/interface/Build.h"
#include "game/interface/UIButton.h"
#include "game/shops/CardShop.h"
#include "game/shops/TagShop.h"

namespace Scrumble {

void BuildPriceLabel(SceneObject& object, PriceVisuals& label, bool canBePressed)
{
    const PriceFace face = BuildPriceFace(object, canBePressed);
    label.PriceSpriteRenderer = &face.picture;
    label.priceText = &face.text;
    // Centred on the label's upper right corner: 90 + 26 = 116 across and -26 + 26 = 0 down.
    SceneObject& badge = Build::Box(object, "Discount", {116 - 26, -26, 52, 52});
    // The dark disc of 58 lies behind the red one of 46 and shows as a rim 6 wide.
    Build::Picture(badge, "shapes/disc", Build::Area{-3, -3, 58, 58}).color = Build::kInk;
    Build::Picture(badge, "shapes/disc", Build::Area{3, 3, 46, 46}).color = Constants::GetColour("global/d_red");
    label.discountObject = &badge;
    label.discountText = &Build::Text(badge, {3, 0, 46, 50}, "", Build::Title(30).ShrinkTo(22).In(Color::White()));
    badge.SetActive(false);
    label.canvas = face.canvas;
    // There is a button only if canBePressed asked for one. The handler refers to the label, which
    // must live as long as the button.
    if (face.button)
        face.button->onClick.Add([&label] { label.TryBuyCard(); });
}

Card* PriceVisuals::OwnCard() const
{
    const CardVisual* visual = Object().GetInParents<CardVisual>(true);
    return visual ? visual->parentCard.Get() : nullptr;
}

void PriceVisuals::OnPrepareDrag(engine::PointerEvent& event)
{
    // Hands the drag over to the card, so that pulling at the price moves the card. Without a card
    // the event stays as it was.
    if (Card* card = OwnCard())
        event.dragged = &card->Object();
}

void PriceVisuals::OnStart()
{
    Refresh();
    Listen(SharedVariables::Int("money"), &PriceVisuals::Refresh);
    GameEvents::AddListener(this, &PriceVisuals::OnLanguageChanged);
}

void PriceVisuals::OnFrame(float)
{
    // Checked on each frame, since the card can enter or leave the drop zone at any time during a
    // drag.
    if (const Card* card = canvas ? OwnCard() : nullptr)
        canvas->SetEnabled(!card->DraggingOverDropZone());
}

void PriceVisuals::Refresh()
{
    if (Card* card = OwnCard())
        UpdateCardVisuals(*card);
    else
        SetPrice(currentPrice);
}

void PriceVisuals::OnLanguageChanged(LanguageChanged&)
{
    // The numbers are unchanged, but their texts have to be made again in the new language.
    SetPrice(currentPrice);
    SetDiscount(currentDiscount);
}

void PriceVisuals::UpdateCardVisuals(Card& card)
{
    int price = 0, discount = 0;
    // The holder is no matching shop, for instance once the card has moved elsewhere; the last
    // price stays.
    if (!FindPrice(card, price, discount))
        return;
    SetPrice(price);
    SetDiscount(discount);
}

void PriceVisuals::SetPrice(int price)
{
    currentPrice = price;
    // Exactly enough money is enough: at a price of 3, a player with 3 can pay and one with 2 sees
    // grey.
    const bool tooDear = SharedVariables::Int("money") < price;
    if (priceText) {
        Scrumble::Instance().UpdateLocalisedComponent(
            *priceText, price == 0 ? Constants::Keys::UI::PriceTagFree : Constants::Keys::UI::PriceTagPaid,
            {std::to_string(price)});
        if (price > 0)
            priceText->style.font = Scrumble::Instance().GetFallbackFontThin();
        priceText->color = tooDear ? Build::kCream : Build::kInk;
    }
    // Being too dear comes before the colour of the price. A negative price that isn't too dear
    // changes no colour.
    if (tooDear)
        SetColor(Constants::GetColour("global/d_grey"));
    else if (price >= 0 && Settings::Instance())
        SetColor(Settings::Instance()->GetPriceColor(price));
}

void PriceVisuals::SetDiscount(int discount)
{
    std::string text;
    // Discounts are kept negative, so -2 is written with the argument 2. If the text isn't found,
    // currentDiscount keeps its old value and the badge is hidden.
    const bool known = Scrumble::Instance().TryGetLocalisedString(Constants::Keys::UI::PriceTagDiscount, text,
                                                                  {std::to_string(-discount)});
    if (known)
        currentDiscount = discount;
    if (discountObject)
        discountObject->SetActive(known && discount < 0);
    if (known && discountText)
        discountText->SetText(text);
}

void PriceVisuals::SetColor(Color color)
{
    if (auto* button = Object().Get<UIButton>()) {
        // The button paints itself from its states, so a colour set on the picture alone would be
        // lost at the next change. Going to the normal state shows the new colour at once.
        button->normalState.color = button->highlightedState.color = button->pressedState.color = color;
        button->TransitionTo(button->normalState);
    } else if (PriceSpriteRenderer) {
        PriceSpriteRenderer->color = color;
    }
}

void PriceVisuals::PointerEnter(Card&)
{
    // The pointer is over the card, not the button, so the button is lit from here.
    if (auto* button = Object().Get<UIButton>())
        button->TransitionTo(button->highlightedState);
}

void PriceVisuals::PointerExit(Card&)
{
    if (auto* button = Object().Get<UIButton>())
        button->TransitionTo(button->normalState);
}

void PriceVisuals::TryBuyCard()
{
    if (Card* card = OwnCard())
        Buy(*card);
}

bool CardPriceVisuals::FindPrice(Card& card, int& price, int& discount)
{
    // With another kind of holder, or none, the cast gives null: price and discount stay untouched
    // and the result is false.
    const auto* shop = dynamic_cast<const CardShop*>(card.holder.Get());
    if (shop)
        price = shop->CalculateCardPrice(card, discount);
    return shop;
}

void CardPriceVisuals::Buy(Card& card)
{
    // The holder is looked up at the moment of the press, so a card that no longer lies in a card
    // shop isn't bought.
    if (auto* shop = dynamic_cast<CardShop*>(card.holder.Get()))
        shop->BuyCard(&card);
}

bool TagPriceVisuals::FindPrice(Card& card, int& price, int& discount)
{
    // Same rule as for cards, but just a TagShop counts as the seller.
    const auto* shop = dynamic_cast<const TagShop*>(card.holder.Get());
    if (shop)
        price = shop->CalculateTagPrice(card, discount);
    return shop;
}

void TagPriceVisuals::Buy(Card& card)
{
    if (auto* shop = dynamic_cast<TagShop*>(card.holder.Get()))
        shop->BuyTag(&card);
}

}  // namespace Scrumble
