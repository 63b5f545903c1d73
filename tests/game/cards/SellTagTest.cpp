#include "game/cards/CardVisual.h"
#include "game/cards/SellTagVisual.h"
#include "game/interface/InputManager.h"
#include "game/tags/TagTest.h"

using namespace Scrumble;

TEST_F(TagTest, ATappedTagSaysWhatItSellsFor)
{
    Card& card = *Hold("BigPaw").Object().Get<Card>();
    match.Frame();
    auto* price = card.cardVisual->Object().GetInChildren<SellTagVisual>(true);
    price->SellTag();
    EXPECT_EQ(collar().HandCount(), 1) << "not while it is hidden";
    card.PointerUpEvent(card, 0.1f);
    EXPECT_TRUE(price->IsVisible());
    InputManager::onInputCleared();
    EXPECT_FALSE(price->IsVisible());
    card.PointerUpEvent(card, 0.1f);
    price->SellTag();
    EXPECT_EQ(collar().HandCount(), 0);
    EXPECT_EQ(Changes(), "money +10, collar -Big Paw");
}
